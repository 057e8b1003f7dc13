namespace Quillmoor;

/// <summary>Stands for a model that has nothing to do, so that a look-up by its name finds one.</summary>
public sealed class PlainModel : BaseModel
{
    public PlainModel(string name) => Name = name;
}
