namespace Quillmoor;

/// <summary>Gives other features access to the state of the diamond tree.</summary>
public sealed class DiamondTreeCtrl : BaseCtrl
{
    public static DiamondTreeCtrl Instance => ModuleMgr.GetCtrl<DiamondTreeCtrl>();

    public bool IsTreeReady() => Model<DiamondTreeModel>().IsRipe;
}
