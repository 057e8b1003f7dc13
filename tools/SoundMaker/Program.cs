using Quillmoor.SoundMaker;

switch (args)
{
    case ["--check", var folder]:
        return Check.Run(folder);
    case [var folder] when !folder.StartsWith('-'):
        Directory.CreateDirectory(folder);
        foreach (var sound in Effects.All().Concat(Music.All())) Wav.Write(Path.Combine(folder, sound.Name + ".wav"), sound);
        return 0;
    default:
        Console.Error.WriteLine("Makes every sound of the game: SoundMaker <folder>. Measures what lies there: SoundMaker --check <folder>.");
        return 2;
}
