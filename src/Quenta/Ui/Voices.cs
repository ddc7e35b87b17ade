using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Recordings that come with the program for some instruments and languages, and not for others.</summary>
public static class Voices
{
    /// <summary>They were levelled as one channel, and come out of two loudspeakers.</summary>
    public const float Volume = .7f;

    /// <summary>A spoken text in the player's language; null where there is none.</summary>
    public static Task<AudioClip?> Load(string path) => path.Length > 0 && GameInfo.VoiceEnabled()
        ? LoadTrack(Path.ChangeExtension(GameInfo.GetVoicePathForlanguage(path), ".ogg"))
        : Task.FromResult<AudioClip?>(null);

    /// <summary>The words of a spoken text; empty where the page's title says the same, punctuation aside.</summary>
    public static string WordsOf(string path, string title = "")
    {
        var words = Localized.String("VOICE_" + Path.GetFileNameWithoutExtension(path).ToUpperInvariant(), "");
        return Letters(words).Equals(Letters(title), StringComparison.OrdinalIgnoreCase) ? "" : words;

        static string Letters(string text) => string.Concat(text.Where(char.IsLetterOrDigit));
    }

    /// <summary>Any recording of the current instrument; null where there is none.</summary>
    public static Task<AudioClip?> LoadTrack(string path)
    {
        var file = Path.Combine(PathsInfo.InstrumentStreamingAssetsPath(path), path).Replace('\\', '/');
        if (Device.Assets.Exists(file)) return Sounds.Load(file);
        VadLogger.Log("There is no recording " + file);
        return Task.FromResult<AudioClip?>(null);
    }
}
