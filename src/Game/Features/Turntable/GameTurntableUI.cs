using static Quillmoor.G018_turntable;

namespace Quillmoor;

/// <summary>A wheel of prizes. Each spin costs a video.</summary>
public sealed class GameTurntableUI : BaseUI<com_turntable>
{
    private const int CardIcons = 5;
    private const int FullTurns = 3600;
    private const double TurnSeconds = 4.3;
    private const float EdgeGap = 3;
    private const string Tick = "wheel_tick";
    private const float TickVolume = 0.6f;

    /// <summary>Volume of the start sound. Lower than usual, because the sound of the spinning wheel plays at the same time.</summary>
    private const float StartVolume = 0.5f;

    /// <summary>The last degrees of a spin. The sound of the fast wheel is over, and each edge ticks.</summary>
    private const float SlowDegrees = 540;

    private GameTurntableModel model = null!;
    private bool isSpinning;
    private SoundEffect? sound;
    private string musicBefore = "";

    private com_plate Plate => Panel.Wheel.Plate;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnBindModels() => model = Model<GameTurntableModel>();

    protected override void OnCreate()
    {
        Panel.Spin.OnClick(() => RewardUtil.WatchVideoSucceed(Spin));
        for (var i = 1; i <= CardIcons; i++)
            ((UILoader)Plate.GetChild("lod_icon" + i)!).Texture = ExchangeUtil.GetCountryIcon(slot: 1);
        foreach (var (i, slot) in model.Slots.Index())
            (Plate.GetChild("text_value" + (i + 1)) as UIText)?.SetText(
                slot.Type == GameTurntableModel.Cash ? ExchangeUtil.GetLocalMoneyText(slot.TurbValue, roundOff: false) : slot.TurbValue);
    }

    protected override void OnOpen()
    {
        musicBefore = AudioMgr.Instance.BgmName;
        AudioMgr.Instance.PlayBGM(SoundNames.bgm_zhuanpan);
    }

    protected override void OnClose()
    {
        AudioMgr.Instance.PlayBGM(musicBefore);
        sound?.Stop();
    }

    private void Spin()
    {
        if (isSpinning || IsClosed)
            return;
        SetSpinning(true);
        Panel.Wheel.Light.Clip = "spin";
        var slot = model.PickSlot();
        var prize = model.Win(slot)?.ShownBy(this);
        var width = 360f / model.Slots.Count;
        var stop = -RandomUtil.Range(EdgeGap, width - EdgeGap) - width * slot;
        AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.SpinStart, volume: StartVolume);
        sound = AudioMgr.Instance.PlayDynamicEffect(SoundNames.ui_zhuandong);
        GameRun.Current.Tweens.To(() => Plate.Rotation, value => TurnTo(value, stop + FullTurns, width), stop + FullTurns, TurnSeconds).For(Plate).With(Ease.CubicOut).Then(() =>
        {
            AudioMgr.Instance.PlayDynamicEffect(SoundNames.ui_ding);
            Plate.Rotation = stop;
            Panel.Wheel.Light.Player?.Play("win", times: 2);
            Panel.Wheel.Light.Player?.Queue("idle");
            if (prize != null)
                RewardUtil.Fly(prize, from: Plate);
            SetSpinning(false);
        });
    }

    private void TurnTo(float rotation, float end, float width)
    {
        var passesEdge = MathF.Floor(rotation / width) > MathF.Floor(Plate.Rotation / width);
        Plate.Rotation = rotation;
        if (passesEdge && rotation >= end - SlowDegrees)
            AudioMgr.Instance.PlayDynamicEffect(Tick, volume: TickVolume);
    }

    private void SetSpinning(bool spinning)
    {
        isSpinning = spinning;
        Panel.Spin.Enabled = Panel.Close.Enabled = !spinning;
    }
}

public sealed class GameTurntableUICtrl() : GuidedScreenCtrl<GameTurntableUI>(UICtrlMsg.GameTurntableOpen, UICtrlMsg.GameTurntableClose);
