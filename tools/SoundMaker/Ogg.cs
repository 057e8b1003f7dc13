using System.Diagnostics;

namespace Quillmoor.SoundMaker;

/// <summary>Writes music as Ogg Vorbis with the program <c>oggenc</c> of the package vorbis-tools.</summary>
public static class Ogg
{
    public static void Write(string path, Sound sound)
    {
        var source = Path.GetTempFileName();
        try
        {
            Wav.Write(source, sound);
            // A fixed serial number gives the same file each time.
            using var encoder = Process.Start("oggenc", ["--quiet", "--quality", "2", "--serial", "1", "--output", path, source]);
            encoder.WaitForExit();
            if (encoder.ExitCode != 0)
                throw new IOException($"oggenc could not write {path}");
        }
        finally
        {
            File.Delete(source);
        }
    }
}
