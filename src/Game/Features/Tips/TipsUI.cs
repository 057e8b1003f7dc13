using static Quillmoor.C505_tips;

namespace Quillmoor;

/// <summary>A toast; it closes itself when its animation ends.</summary>
public sealed class TipsUI : BaseUI<com_tips>
{
    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Highest;

    protected override void OnCreate() => Panel.Opaque = false;

    protected override void OnOpen(object? param)
    {
        Panel.Content.Tip.SetText(param as string ?? "");
        Panel.Content.ShowMove.Play(RequestClose);
    }
}
