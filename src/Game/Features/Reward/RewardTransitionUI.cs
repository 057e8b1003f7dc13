/*
 * Plays a burst of reward pieces that fly to a balance, and runs several such animations side by
 * side. The controller creates a view for each request, and OnOpen picks the target, prepares
 * pieces and count, lifts the header and starts the move. The move's EndAni hook sends the view
 * back to the controller, which closes it, and OnClose then runs the callback and restores the
 * layers. A shared flag stays set as long as any view is running.
 */
using static Quillmoor.C506_rewardAni;

namespace Quillmoor;

/// <summary>Seven pieces of a reward that burst out and fly to the balance. The balance counts up meanwhile.</summary>
public sealed class RewardTransitionUI : BaseUI<com_rewardAni>
{
    private const double CountSeconds = 0.5;

    /// <summary>The distance from the centre of the burst to the outer edge of its pieces.</summary>
    private const float BurstRadius = 148;

    /// <summary>The point of the layout where the pieces burst.</summary>
    private static readonly Vector2 BurstCentre = new(360, 640);

    private static readonly string[] PicturePackages = ["A001_commonModule", "A000_common"];

    private RewardDisplay target = new();
    /// <summary>
    /// Stays null if Data.Lifted is set, because only one of the two is raised.
    /// </summary>
    private BaseUI? header;

    public required RewardTransitionData Data { get; init; }

    protected override void OnConfig(UIInfo info)
    {
        info.Layer = UILayer.Animation;
        info.HasMask = GameFlags.Instance.AnimationMask;
    }

    protected override void OnOpenBefore()
    {
        Panel.BurstMove.IgnoresTimeScale = true;
        // The animation has to reach this hook to end normally, as it leads to OnClose and so to
        // the callback.
        Panel.BurstMove.SetHook("EndAni", () => UICtrlDispatcher.Dispatch(UICtrlMsg.RewardTransitionClose, this));
    }

    protected override void OnOpen()
    {
        var targets = RewardTransitionConfig.Instance.Targets;
        // The kind "other" gets an empty display, so its place and picture come from Data.Other.
        target = Data.Kind switch
        {
            RewardKind.coin => targets.Coin,
            RewardKind.diamond => targets.Diamond,
            RewardKind.cash => targets.Cash,
            _ => new RewardDisplay(),
        };
        // Positions, end points and hooks must be in place before Play starts the move.
        SetPieces();
        SetCount();
        Lift(targets.HeaderName);
        Panel.BurstMove.Play();
    }

    protected override void OnClose()
    {
        Data.Callback?.Invoke();
        if (Data.Lifted is { } lifted)
            UIMgr.ResetUIObjectLayer(lifted);
        // A header that was closed during the animation is left alone.
        if (header is { IsClosed: false })
            UIMgr.SetUILayerAddBottom(header.Root, header.UIInfo.Layer);
    }

    private void SetPieces()
    {
        // The first place that is set wins: TargetPosition, then Other, then the target of the
        // kind. A TargetPosition of all zeros counts as not set.
        var place = Data.TargetPosition != default ? new Vector2(Data.TargetPosition.X, Data.TargetPosition.Y) : Data.Other?.Position ?? target.Position;
        var pieces = Panel.Children.OfType<UILoader>().ToArray();
        // The clamp below needs a panel at least 296 wide, twice the radius, because Math.Clamp
        // throws if its minimum exceeds its maximum.
        var pressed = Panel.RootToLocal(RewardUtil.PressedPlace);
        // The screen's edges must not cut the pieces.
        pressed.X = Math.Clamp(pressed.X, BurstRadius, Panel.Width - BurstRadius);
        // Pieces are placed relative to the burst centre of the layout. On a panel 720 wide, a
        // press at (50, 700) is clamped to x 148 and gives the start (-212, 60).
        var start = pressed - BurstCentre;
        for (var i = 0; i < pieces.Length; i++)
        {
            pieces[i].Position = start;
            // Labels count from 1, so the layout's move needs endMove1, endMove2 and so on, one
            // for each loader in the panel.
            var label = "endMove" + (i + 1);
            Panel.BurstMove.SetValue(label, place.X, place.Y);
            Panel.BurstMove.SetHook(label, () => AudioMgr.Instance.PlayDynamicEffect(Data.Sound ?? ""));
            if (target.Icon != null)
                pieces[i].Texture = target.Icon;
            else
                pieces[i].Url = Data.Other?.IconUrl ?? PictureOf(Data.Kind);
        }
    }

    private static string PictureOf(RewardKind kind)
    {
        var name = kind switch { RewardKind.coin => "icon_coins", RewardKind.cash => "img_cash", _ => "img_rewardDiamond" };
        // The packages are searched in order and the first that holds the picture wins.
        return PicturePackages.Select(package => GameRun.Current.UI.Packages.AddressOf(package, name)).FirstOrDefault(static address => address != null) ?? "";
    }

    private void SetCount()
    {
        // Without a balance the pieces still fly, but nothing counts up and no coin sound is set.
        if ((Data.Balance ?? target.Balance) is not { } balance)
            return;
        // A sound in Data is played by each piece at its end label, so the coin sound is used here
        // only if Data has none.
        var sound = string.IsNullOrEmpty(Data.Sound) ? GameAudioConst.GetCoin : "";
        // Expect is called now, while the screen opens, and Land only when the move reaches
        // startMove. The amount that Expect returns is what Land counts.
        var reward = balance.Expect(Data.From, Data.To);
        Panel.BurstMove.SetHook("startMove", () =>
        {
            AudioMgr.Instance.PlayDynamicEffect(sound);
            balance.Land(reward, CountSeconds);
        });
    }

    private void Lift(string headerName)
    {
        if (Data.Lifted is { } lifted)
        {
            UIMgr.SetUIObjectLayer(UILayer.System, lifted);
            return;
        }
        header = UIMgr.GetDynamicUI(headerName);
        UIMgr.SetUILayerAddTop(header?.Root, UILayer.Animation);
    }
}

/// <summary>Runs any number of these animations at once and announces the end of the last one.</summary>
public sealed class RewardTransitionUICtrl : BaseUICtrl
{
    private readonly List<RewardTransitionUI> running = [];

    protected override bool IsSwitchedOn => FeatureSwitch.isOpenRewardTransition;

    protected override void AddListeners()
    {
        UICtrlDispatcher.AddListener(UICtrlMsg.RewardTransitionOpen, Open);
        UICtrlDispatcher.AddListener(UICtrlMsg.RewardTransitionClose, Close);
    }

    private void Open(RewardTransitionData? data)
    {
        if (data == null)
            return;
        var view = new RewardTransitionUI { UIName = nameof(RewardTransitionUI), Data = data };
        // Added before the view opens, so that a close message sent during opening already finds
        // it in the list.
        running.Add(view);
        GameFlags.Instance.IsRewardAnimPlaying = true;
        view.Create(this);
        view.Open();
    }

    private void Close(RewardTransitionUI view)
    {
        // A second close message for the same view ends here, so the view is not closed twice.
        if (!running.Remove(view))
            return;
        view.Close();
        // With two animations running, the end of the first leaves one in the list and the flag
        // stays true.
        if (running.Count == 0)
            GameFlags.Instance.IsRewardAnimPlaying = false;
    }
}
