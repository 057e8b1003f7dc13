namespace Quillmoor;

/// <summary>The player's settings for sound and vibration. They are stored on this device.</summary>
public sealed class SettingModel : BaseModel
{
    private const string SoundKey = "SettingSoundKey";
    private const string VibrationKey = "SettingVibrationKey";

    public void SetSound(bool on)
    {
        AudioMgr.Instance.IsOpenEffect = AudioMgr.Instance.IsOpenBGM = on;
        PrefsUtil.WriteInt(SoundKey, on ? 1 : 0);
    }

    public void SetVibration(bool on)
    {
        VibrateUtil.SetOpenVibration(on);
        PrefsUtil.WriteInt(VibrationKey, on ? 1 : 0);
    }

    protected override void AddListeners() => CtrlDispatcher.AddListener(CtrlMsg.MainSceneStart, Restore);

    /// <summary>Applies the stored settings. The defaults stay if the player has never changed them.</summary>
    private static void Restore()
    {
        if (PrefsUtil.HasKey(SoundKey))
            AudioMgr.Instance.IsOpenEffect = PrefsUtil.ReadInt(SoundKey) == 1;
        if (PrefsUtil.HasKey(VibrationKey))
            VibrateUtil.SetOpenVibration(PrefsUtil.ReadInt(VibrationKey) == 1);
    }
}
