using Quillmoor.SoundMaker;

switch (args)
{
    case ["--check", var folder]:
        return Check.Run(folder);
    case [var folder] when !folder.StartsWith('-'):
        Directory.CreateDirectory(folder);
        foreach (var effect in Effects.All())
            Wav.Write(Path.Combine(folder, effect.Name + ".wav"), effect);
        foreach (var song in Music.All())
            Ogg.Write(Path.Combine(folder, song.Name + ".ogg"), song);
        return 0;
    default:
        Console.Error.WriteLine("SoundMaker <folder> makes every sound of the game, SoundMaker --check <folder> measures what lies there.");
        return 2;
}
