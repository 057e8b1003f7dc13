using static Quillmoor.A000_common;

namespace Quillmoor;

/// <summary>The switches for sound and vibration, which the settings and the pause screen share.</summary>
internal sealed class SettingSwitches
{
    private readonly SettingModel model = ModuleMgr.Instance.GetModel<SettingModel>();
    private readonly btn_vioce sound;
    private readonly btn_vioce vibration;

    public SettingSwitches(btn_vioce sound, btn_vioce vibration, UIObject background)
    {
        (this.sound, this.vibration) = (sound, vibration);
        UIUtil.ShowRow(background, vibration, vibration.Y - sound.Y, VibrateUtil.CanVibrate);
        sound.OnClick(SwitchSound);
        vibration.OnClick(SwitchVibration);
        Show();
    }

    private void SwitchSound()
    {
        model.SetSound(!AudioMgr.Instance.IsOpenEffect);
        // Plays the click sound that the button could not play while the sound was off.
        UIUtil.PlayButtonSound();
        Show();
    }

    private void SwitchVibration()
    {
        model.SetVibration(!VibrateUtil.IsOpenVibration);
        Show();
    }

    private void Show()
    {
        sound.ContSelectPage.SelectedIndex = AudioMgr.Instance.IsOpenEffect ? 0 : 1;
        vibration.ContSelectPage.SelectedIndex = VibrateUtil.IsOpenVibration ? 0 : 1;
    }
}
