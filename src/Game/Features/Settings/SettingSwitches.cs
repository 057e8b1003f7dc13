using static Quillmoor.A000_common;

namespace Quillmoor;

/// <summary>The two switches for sound and vibration, on whatever screen they stand.</summary>
internal sealed class SettingSwitches
{
    private readonly SettingModel model = ModuleMgr.Instance.GetModel<SettingModel>();
    private readonly btn_vioce sound;
    private readonly btn_vioce vibration;

    public SettingSwitches(btn_vioce sound, btn_vioce vibration, UIObject ground)
    {
        (this.sound, this.vibration) = (sound, vibration);
        UIUtil.ShowRow(ground, vibration, vibration.Y - sound.Y, VibrateUtil.CanVibrate);
        sound.OnClick(SwitchSound);
        vibration.OnClick(SwitchVibration);
        Show();
    }

    private void SwitchSound()
    {
        model.SetSound(!AudioMgr.Instance.IsOpenEffect);
        // The click came while all was silent; switched off, this is silent too.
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
