using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Recordings that exist only for some instruments and languages.</summary>
public static class Voices
{
    /// <summary>The recordings' level is that of one channel, but they play on two loudspeakers.</summary>
    public const float Volume = .7f;

    /// <summary>A spoken text in the player's language; null if there is none.</summary>
    public static Task<AudioClip?> Load(string path) => path.Length > 0 && GameInfo.VoiceEnabled()
        ? LoadTrack(Path.ChangeExtension(GameInfo.GetVoicePathForlanguage(path), ".ogg"))
        : Task.FromResult<AudioClip?>(null);

    /// <summary>The words of a spoken text; empty if the page's title says the same, apart from punctuation.</summary>
    public static string WordsOf(string path, string title = "")
    {
        var words = Localized.String("VOICE_" + Path.GetFileNameWithoutExtension(path).ToUpperInvariant(), "");
        return Letters(words).Equals(Letters(title), StringComparison.OrdinalIgnoreCase) ? "" : words;

        static string Letters(string text) => string.Concat(text.Where(char.IsLetterOrDigit));
    }

    /// <summary>Any recording for the current instrument; null if there is none.</summary>
    private static Task<AudioClip?> LoadTrack(string path)
    {
        var file = Path.Combine(PathsInfo.InstrumentStreamingAssetsPath(path), path).Replace('\\', '/');
        if (Device.Assets.Exists(file)) return Sounds.Load(file);
        VadLogger.Log("There is no recording " + file);
        return Task.FromResult<AudioClip?>(null);
    }
}
