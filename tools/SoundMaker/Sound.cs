namespace Quillmoor.SoundMaker;

/// <summary>A finished sound: its name is that of its file.</summary>
public sealed record Sound(string Name, int Rate, double[] Samples, bool Loops);
