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
        if (!VibrateUtil.CanVibrate)
            TakeOutVibration(ground);
        sound.OnClick(SwitchSound);
        vibration.OnClick(SwitchVibration);
        Show();
    }

    /// <summary>The popup closes up around the gap and stays in the middle.</summary>
    private void TakeOutVibration(UIObject ground)
    {
        var (row, middle) = (vibration.Y - sound.Y, vibration.Y + vibration.Height / 2);
        foreach (var part in ground.Parent!.Children.Where(part => part != ground))
        {
            var distance = part.Y + part.Height / 2 - middle;
            part.Visible &= Math.Abs(distance) > row / 2;
            part.Y += distance < 0 ? row / 2 : -row / 2;
        }
        ground.Height -= row;
        ground.Y += row / 2;
    }

    private void SwitchSound()
    {
        model.SetSound(!AudioMgr.Instance.IsOpenEffect);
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
