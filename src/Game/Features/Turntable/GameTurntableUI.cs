using static Quillmoor.G018_turntable;

namespace Quillmoor;

/// <summary>A wheel of prizes; each turn costs a video.</summary>
public sealed class GameTurntableUI : BaseUI<com_turntable>
{
    private const int CardIcons = 5;
    private const int FullTurns = 3600;
    private const double TurnSeconds = 4.3;
    private const float EdgeGap = 3;
    private const string Tick = "wheel_tick";
    private const float TickVolume = 0.6f;

    /// <summary>The rattle sounds with it.</summary>
    private const float StartVolume = 0.5f;

    /// <summary>Degrees before the end from which the eye follows the fields: the rattle of the fast wheel is over, and each edge ticks.</summary>
    private const float SlowDegrees = 540;

    private GameTurntableModel model = null!;
    private bool isSpinning;
    private SoundEffect? sound;
    private string musicBefore = "";

    /// <summary>Won, though the wheel still turns.</summary>
    private Payment? prize;

    private com_plate Plate => Panel.Wheel.Plate;

    protected override void OnConfig(UIInfo info) => info.SetPopup();

    protected override void OnBindModels() => model = Model<GameTurntableModel>();

    protected override void OnCreate()
    {
        Panel.Close.OnClick(RequestClose);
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

    /// <summary>Something else may close the screen while the wheel turns.</summary>
    protected override void OnClose()
    {
        AudioMgr.Instance.PlayBGM(musicBefore);
        sound?.Stop();
        if (prize != null)
            Payments.Instance.Pay(prize);
    }

    private void Spin()
    {
        if (isSpinning || IsClosed)
            return;
        SetSpinning(true);
        Panel.Wheel.Light.Clip = "spin";
        var slot = model.PickSlot();
        prize = model.Win(slot);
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
            prize = null;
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
