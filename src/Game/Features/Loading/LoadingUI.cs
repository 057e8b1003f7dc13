using static Quillmoor.CS608_loading;

namespace Quillmoor;

/// <summary>The loading screen. Its bar only moves forward.</summary>
public sealed class LoadingUI : BaseUI<com_loading>
{
    private const double MoveSeconds = 0.3;

    /// <summary>Minimum width of the area next to the game in which the backdrop shows a moon and an owl. The loading screen then hides its own.</summary>
    private const float SideWithOwl = 464;

    private int shownValue;
    private Tween? move;

    /// <summary>Moves the bar to a percentage.</summary>
    public void SetLoadingValue(int value)
    {
        if (value <= shownValue)
            return;
        shownValue = value;
        move?.Kill();
        move = Panel.Bar.TweenValue(value, MoveSeconds);
    }

    /// <summary>Shows the current step, if it takes longer than usual.</summary>
    public void SetLoadingText(string text) => Panel.State.SetText(text);

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Loading;

    protected override void OnOpen()
    {
        Panel.Bar.Value = 0;
        var screen = GameRun.Current.Screen;
        Panel.Moon.Visible = Panel.Owl.Visible = screen.Left < SideWithOwl * screen.Scale;
        if (Channel.ServerEnv == ServerEnv.LocalDebug)
            Panel.Label.SetText("TestServer");
    }
}
