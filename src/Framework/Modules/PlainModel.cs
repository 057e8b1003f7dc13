namespace Quillmoor;

/// <summary>A model without data. It exists so that its name can be looked up.</summary>
public sealed class PlainModel : BaseModel
{
    public PlainModel(string name) => Name = name;
}
