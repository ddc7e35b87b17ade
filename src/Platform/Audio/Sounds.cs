using System.Collections.Concurrent;

namespace Quenta.Platform;

/// <summary>Reads sounds from the assets: OGG, MP3 or WAV.</summary>
public static class Sounds
{
    /// <summary>How much of a clip must be decoded before it may play; decoding is many times faster than playing.</summary>
    private const double SecondsAhead = 1;

    /// <summary>A longer sound isn't kept in memory.</summary>
    private const int LongestHeld = 60;

    /// <summary>What is being loaded, for a headless stage, which waits for it. The program itself goes on meanwhile.</summary>
    internal static ConcurrentQueue<Task>? Loads { get; set; }

    /// <summary>Decodes a short sound at once. Null, with a line in the log, if it can't be read.</summary>
    public static AudioClip? Read(string path)
    {
        try
        {
            return Decode(Device.Assets.Open(path), path);
        }
        catch (Exception error)
        {
            ErrorLog.Write($"The sound {path} can't be played", error);
            return null;
        }
    }

    /// <summary>Decodes a sound from any stream. Throws an <see cref="InvalidDataException"/> if it isn't one.</summary>
    public static AudioClip Decode(Stream stream, string name)
    {
        try
        {
            using var file = SoundFile.Open(stream, name);
            file.Decode();
            return file.Clip;
        }
        catch (Exception error)
        {
            throw new InvalidDataException($"{name} is no sound that can be read: {error.Message}", error);
        }
    }

    /// <summary>
    /// Decodes a long sound on another thread. The clip is returned as soon as it can play, and is complete soon after. Null, with
    /// a line in the log, if it can't be read.
    /// </summary>
    public static Task<AudioClip?> Load(string path)
    {
        var assets = Device.Assets;
        var load = Task.Run(() => Begin(assets, path));
        Loads?.Enqueue(load);
        return load;
    }

    private static AudioClip? Begin(IAssets assets, string path)
    {
        SoundFile? file = null;
        try
        {
            var reader = SoundReader.Open(assets.Open(path));
            file = new SoundFile(reader, path, isHeld: reader.Frames <= LongestHeld * reader.Rate);
            if (file.Decode(SecondsAhead)) file.Dispose();
            else _ = Task.Run(() => Finish(file, path));
            return file.Clip;
        }
        catch (Exception error)
        {
            file?.Dispose();
            ErrorLog.Write($"The sound {path} can't be played", error);
            return null;
        }
    }

    private static void Finish(SoundFile file, string path)
    {
        try
        {
            using (file) file.Decode();
        }
        catch (Exception error)
        {
            ErrorLog.Write($"The sound {path} breaks off", error);
        }
    }
}
