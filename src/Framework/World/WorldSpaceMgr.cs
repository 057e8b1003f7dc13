namespace Quillmoor;

/// <summary>Manages the parent object of free world objects.</summary>
public sealed class WorldSpaceMgr : BaseMonoMgr<WorldSpaceMgr>
{
    private SceneObject? space;

    /// <summary>An optional object that covers the world.</summary>
    public SceneObject? WorldMask { get; set; }

    public override void Init()
    {
        base.Init();
        space = FrameRoots.Create(FrameRoots.WorldSpace);
    }

    public void In(SceneObject item) => item.SetParent(space, keepWorld: false);

    public void SetWorldMaskActive(bool active)
    {
        if (WorldMask != null)
            WorldMask.Active = active;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        space?.DestroyNow();
    }
}
