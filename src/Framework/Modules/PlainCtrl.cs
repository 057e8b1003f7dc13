namespace Quillmoor;

/// <summary>A controller without logic. It exists so that its name can be looked up.</summary>
public sealed class PlainCtrl : BaseCtrl
{
    public PlainCtrl(string name) => Name = name;
}
