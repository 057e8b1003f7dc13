namespace Quillmoor;

/// <summary>Stands for a controller that has nothing to do, so that a look-up by its name finds one.</summary>
public sealed class PlainCtrl : BaseCtrl
{
    public PlainCtrl(string name) => Name = name;
}
