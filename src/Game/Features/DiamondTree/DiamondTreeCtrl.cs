namespace Quillmoor;

/// <summary>Tells other features whether there is something to harvest.</summary>
public sealed class DiamondTreeCtrl : BaseCtrl
{
    public static DiamondTreeCtrl Instance => ModuleMgr.GetCtrl<DiamondTreeCtrl>();

    public bool IsTreeReady() => Model<DiamondTreeModel>().IsRipe;
}
