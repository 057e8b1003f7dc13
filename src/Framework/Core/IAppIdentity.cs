namespace Quillmoor;

/// <summary>What the framework knows of the game that it runs.</summary>
public interface IAppIdentity
{
    string ProductName { get; }

    Action? BeforeStartUp { get; }

    Action? StartUp { get; }

    Action? GameStart { get; }
}
