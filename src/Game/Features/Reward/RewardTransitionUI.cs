using static Quillmoor.C506_rewardAni;

namespace Quillmoor;

/// <summary>Seven pieces of a reward burst out and fly to the balance, which counts up meanwhile.</summary>
public sealed class RewardTransitionUI : BaseUI<com_rewardAni>
{
    private const double CountSeconds = 0.5;
    private static readonly string[] PicturePackages = ["A001_commonModule", "A000_common"];

    private RewardTransitionData? data;
    private RewardDisplay target = new();
    private BaseUI? header;

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Animation;
        info.HasMask = GameFlags.Instance.AnimationMask;
    }

    protected override void OnOpenBefore(object? param)
    {
        Panel.BurstMove.IgnoresTimeScale = true;
        Panel.BurstMove.SetHook("EndAni", () => Ctrl<RewardTransitionUICtrl>().CloseUI(this));
    }

    protected override void OnOpen(object? param)
    {
        data = param as RewardTransitionData;
        if (data == null)
            return;
        var targets = RewardTransitionConfig.Instance.Targets;
        target = data.Kind switch
        {
            RewardKind.coin => targets.Coin,
            RewardKind.diamond => targets.Diamond,
            RewardKind.cash => targets.Cash,
            _ => new RewardDisplay(Text: data.Other?.Text, Format: data.Other?.Format),
        };
        SetPieces();
        SetCount();
        Lift(targets.HeaderName);
        Panel.BurstMove.Play();
    }

    protected override void OnClose()
    {
        data?.Callback?.Invoke();
        if (data?.Lifted is { } lifted)
            UIMgr.ResetUIObjectLayer(lifted);
        if (header is { IsClosed: false })
            UIMgr.SetUILayerAddBottom(header.Root, header.UIInfo.Layer);
    }

    private void SetPieces()
    {
        var place = data!.TargetPosition != default ? new Vector2(data.TargetPosition.X, data.TargetPosition.Y) : data.Other?.Position ?? target.Position;
        var pieces = Panel.Children.OfType<UILoader>().ToArray();
        for (var i = 0; i < pieces.Length; i++)
        {
            var label = "endMove" + (i + 1);
            Panel.BurstMove.SetValue(label, place.X, place.Y);
            Panel.BurstMove.SetHook(label, () => AudioMgr.Instance.PlayDynamicEffect(data.Sound ?? ""));
            if (target.Icon != null)
                pieces[i].Texture = target.Icon;
            else
                pieces[i].Url = data.Other?.IconUrl ?? PictureOf(data.Kind);
        }
    }

    private static string PictureOf(RewardKind kind)
    {
        var name = kind switch { RewardKind.coin => "icon_coins", RewardKind.cash => "img_cash", _ => "img_rewardDiamond" };
        return PicturePackages.Select(package => GameRun.Current.UI.Packages.AddressOf(package, name)).FirstOrDefault(static address => address != null) ?? "";
    }

    /// <summary>Starts when the pieces do; a later reward for the same number takes it over.</summary>
    private void SetCount()
    {
        if ((data!.Text ?? target.Text) is not { IsDisposed: false } text)
            return;
        var format = target.Format ?? DefaultFormat(data.Kind);
        Show(0);
        var counting = RewardTransitionConfig.Instance.Counting;
        Panel.BurstMove.SetHook("startMove", () =>
        {
            counting.GetValueOrDefault(text)?.Kill();
            counting[text] = GameRun.Current.Tweens.Run(CountSeconds, Show).IgnoreTimeScale().For(text);
        });

        void Show(float part) => text.SetText(format(data.From + (data.To - data.From) * part));
    }

    private static Func<double, string> DefaultFormat(RewardKind kind) => kind switch
    {
        RewardKind.coin => static value => NumberFormatUtil.FormatWithSuffix(value, 2, 3),
        RewardKind.cash => static value => value.ToString("F2", CultureInfo.InvariantCulture),
        _ => static value => value.ToString("F0", CultureInfo.InvariantCulture),
    };

    private void Lift(string headerName)
    {
        if (data!.Lifted is { } lifted)
        {
            UIMgr.SetUIObjectLayer(UILayer.System, lifted);
            return;
        }
        header = UIMgr.GetDynamicUI(headerName);
        UIMgr.SetUILayerAddTop(header?.Root, UILayer.Animation);
    }
}

/// <summary>Runs any number of these animations at once and tells when the last is over.</summary>
public sealed class RewardTransitionUICtrl : BaseUICtrl
{
    private readonly List<RewardTransitionUI> running = [];

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRewardTransition;

    public override void OpenUI(object? param)
    {
        var view = new RewardTransitionUI { UIName = nameof(RewardTransitionUI) };
        running.Add(view);
        GameFlags.Instance.IsRewardAnimPlaying = true;
        view.Create(this);
        view.Open(param);
    }

    public override void CloseUI(object? param)
    {
        if (param is not RewardTransitionUI view || !running.Remove(view))
            return;
        view.Close();
        if (running.Count == 0)
            GameFlags.Instance.IsRewardAnimPlaying = false;
    }

    protected override void AddListeners()
    {
        UICtrlDispatcher.AddListener(UICtrlMsg.RewardTransitionOpen, OpenUI);
        UICtrlDispatcher.AddListener(UICtrlMsg.RewardTransitionClose, CloseUI);
    }
}
