namespace Quillmoor;

/// <summary>What can be switched on and off in a world.</summary>
public interface IECSObject
{
    bool Enabled { get; set; }
}
