using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>A recorded sound. It is loaded in the background when a piece first needs it, and kept for the next one.</summary>
public sealed class Sample(string path, float gain = 1)
{
    private Task<AudioClip?>? _file;
    private int _time;

    public float Gain { get; } = gain;

    /// <summary>Null until it is loaded.</summary>
    public AudioClip? Clip
    {
        get
        {
            Load();
            return _file!.IsCompleted ? _file.Result : null;
        }
    }

    /// <summary>Loads the sound. When the task ends, it is ready.</summary>
    public Task Load()
    {
        _time = Samples.Time;
        return _file ??= Sounds.Load("sounds/" + path + ".ogg");
    }

    internal void ForgetIfUnused()
    {
        if (_time < Samples.Time) _file = null;
    }
}

/// <summary>The recorded notes, drums and clicks.</summary>
public static class Samples
{
    private const int LowestGuitarPitch = 40;
    private const int LowestPianoPitch = 21;
    private const int LowestDrum = 35;

    public static readonly Sample MetronomeFirst = new("metronome-first");
    public static readonly Sample Metronome = new("metronome");
    public static readonly Sample PalmMute = new("palm-mute");
    public static readonly Sample ClosedHiHat = new("drums/ClosedHiHat");

    /// <summary>The sounds that count time. They may be needed at any moment.</summary>
    public static readonly Sample[] Clicks = [MetronomeFirst, Metronome, ClosedHiHat];

    private static readonly Sample[] Melody = Notes("guitar-melody", LowestGuitarPitch, 100);
    private static readonly Sample[] Guitar = Notes("guitar", LowestGuitarPitch, 100);
    private static readonly Sample[] Piano = Notes("piano", LowestPianoPitch, 108);

    // Ordered by percussion key.
    private static readonly Sample[] Drums =
    [
        Drum("AcousticBassDrum", 2), Drum("BassDrum", 2), Drum("SideStick"), Drum("AcousticSnare", 2), Drum("Clap"), Drum("ElectricSnare", 2),
        Drum("LowFloorTom", 2), ClosedHiHat, Drum("HighFloorTom", 2), Drum("PedalHiHat"), Drum("LowTom", 2), Drum("OpenHiHat"),
        Drum("LowMidTom", 2), Drum("HiMidTom", 2), Drum("CrashCymbal1", .5f), Drum("HighTom", 2), Drum("RideCymbal1", .5f), Drum("ChineseCymbal", .5f),
        Drum("RideBell"), Drum("Tambourine"), Drum("SplashCymbal", .5f), Drum("Cowbell"), Drum("CrashCymbal2", .5f), PalmMute, Drum("RideCymbal2", .5f),
        PalmMute, PalmMute, PalmMute, Drum("OpenHiConga", 2), Drum("LowConga", 2),
    ];

    /// <summary>Counts the changes between menu and game.</summary>
    internal static int Time { get; private set; }

    /// <summary>Call it on the way between menu and game. Releases samples that weren't used since the last call.</summary>
    public static void ForgetUnused()
    {
        foreach (var sample in Melody.Concat(Guitar).Concat(Piano).Concat(Drums)) sample.ForgetIfUnused();
        Time++;
    }

    public static Sample DrumOf(int key) => key - LowestDrum is >= 0 and var index && index < Drums.Length ? Drums[index] : PalmMute;

    public static Sample? PianoKey(int pitch) => At(Piano, pitch - LowestPianoPitch);

    /// <summary>String 0 is the high E.</summary>
    public static Sample? GuitarString(int line, int fret, bool isMelody = true)
    {
        var row = 5 - line;
        // Each string is five frets above the next lower one, but the second highest only four.
        return At(isMelody ? Melody : Guitar, fret + 5 * row - (row > 3 ? 1 : 0));
    }

    /// <summary>The piano's sample depends on the pitch, the guitar's on string and fret. Null if the instrument lacks the note.</summary>
    public static Sample? NoteOf(NoteObject note, Instrument instrument, bool isMelody) =>
        IsOnPiano(note, instrument) ? PianoKey(note.pitchNumber) : GuitarString(note.stringNumber, note.fretNumber, isMelody);

    public static bool IsOnPiano(NoteObject note, Instrument instrument) => instrument == Instrument.Piano || note.fretNumber < 0 || note.stringNumber < 0;

    private static Sample? At(Sample[] samples, int index) => index >= 0 && index < samples.Length ? samples[index] : null;

    private static Sample[] Notes(string folder, int from, int to) => [.. Enumerable.Range(from, to - from + 1).Select(pitch => new Sample($"{folder}/{pitch}"))];

    private static Sample Drum(string name, float gain = 1) => new("drums/" + name, gain);
}
