namespace Quillmoor;

/// <summary>Information about the game that the framework needs.</summary>
public interface IAppIdentity
{
    string ProductName { get; }

    Action? BeforeStartUp { get; }

    Action? StartUp { get; }

    Action? GameStart { get; }
}
