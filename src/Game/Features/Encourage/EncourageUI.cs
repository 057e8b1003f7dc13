using static Quillmoor.G501_encourage;

namespace Quillmoor;

public enum EncourageLevel
{
    Good,
    Great,
    Excellent,
    Amazing,
}

/// <summary>Shows a word of praise over the board after a large move, and fireworks when the target is reached.</summary>
public sealed class EncourageUI : BaseUI<com_container>
{
    private const int LayerOrder = 100;

    /// <summary>Seconds between the whistle of a rocket and its burst. The pause before the whistle is shorter by this time.</summary>
    private const double WhistleSeconds = 0.45;

    private static readonly string[] Sounds = [GameAudioConst.Good, GameAudioConst.Great, GameAudioConst.Excellent, GameAudioConst.Amazing];

    private com_encourage? layer;

    /// <summary>True while the layer of lights above the board is visible. Words of praise are separate objects.</summary>
    public bool IsShown => layer is { Visible: true };

    public void SetShown(bool isShown)
    {
        if (layer != null)
            layer.Visible = isShown;
    }

    /// <summary>Shows or hides light, sparks and stars of the layer. Does nothing while the layer is hidden.</summary>
    public void SetPartsShown(bool areShown)
    {
        if (layer is { Visible: true })
            layer.Light.Visible = layer.Sparks.Visible = layer.Stars.Visible = areShown;
    }

    /// <summary>Shows a word of praise. <paramref name="sound"/> replaces its own sound, <paramref name="down"/> moves it down.</summary>
    public void PlayEncourage(EncourageLevel level, string? sound = null, float down = 0)
    {
        if (!Enum.IsDefined(level) || com_encourage.CreateInstance() is not { } praise)
            return;
        praise.Touchable = false;
        Panel.AddChild(praise);
        (praise.Size, praise.Y) = (Panel.Size, down);
        UITransition[] moves = [praise.GoodMove, praise.GreatMove, praise.ExcellentMove, praise.AmazingMove];
        moves[(int)level].Play(praise.Dispose);
        AudioMgr.Instance.PlayJingle(sound ?? Sounds[(int)level]);
    }

    public static IEnumerator CoPlayFireWorksEffect(int count)
    {
        for (; count > 0; count--)
        {
            yield return new WaitSeconds(RandomUtil.Range(0.6f, 1f) - WhistleSeconds);
            AudioMgr.Instance.PlayDynamicEffect(GameAudioConst.Fireworks + RandomUtil.Range(0, 3));
            yield return new WaitSeconds(WhistleSeconds);
            var position = new Vector3(RandomUtil.Range(-3f, 3f), RandomUtil.Range(2.5f, 6.5f), 0);
            GameDispatcher.Dispatch(GameMsg.PlayEffect, new PlayEffectData("Prefab/FireworksEffect/FireworksEffect" + RandomUtil.Range(0, 5), position, 1, UILayer.Normal)
            {
                OnGoAction = static effect => effect.LocalScale *= RandomUtil.Range(0.5f, 0.7f),
            });
        }
    }

    protected override void OnConfig(UIInfo info) => info.Layer = UILayer.Normal;

    protected override void OnCreate()
    {
        Panel.Opaque = Panel.Touchable = false;
        // Keeps the praise above the bars of the board, which open later.
        Panel.SortingOrder = LayerOrder;
    }

    protected override void OnOpen()
    {
        layer = com_encourage.CreateInstance();
        if (layer == null)
            return;
        (layer.Visible, layer.Touchable, layer.SortingOrder) = (false, false, LayerOrder);
        UIMgr.SetUILayerAddTop(layer, UILayer.Normal);
    }

    protected override void OnClose() => layer?.Dispose();
}
