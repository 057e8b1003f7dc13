namespace Quillmoor.SoundMaker;

/// <summary>A finished sound. Its name is the name of its file.</summary>
public sealed record Sound(string Name, int Rate, double[] Samples, bool Loops);
