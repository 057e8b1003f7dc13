namespace Quillmoor;

/// <summary>Marks an object that a restart keeps; every other single object of the game is made anew.</summary>
public interface IOutlivesRestart;
