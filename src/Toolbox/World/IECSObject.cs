namespace Quillmoor;

/// <summary>An entity or component that can be enabled and disabled.</summary>
public interface IECSObject
{
    bool Enabled { get; set; }
}
