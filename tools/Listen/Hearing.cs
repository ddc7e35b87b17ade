using System.Globalization;
using Quenta.Audio;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>Notes struck together, as MIDI numbers, and their time in seconds.</summary>
internal readonly record struct Stroke(double At, params int[] Pitches)
{
    /// <summary>The number of notes that must be struck before the game accepts the others as ringing.</summary>
    public int Needed => Math.Min(Pitches.Length, Math.Max(3, Pitches.Length - 2));

    /// <summary>Reads lines with seconds and a MIDI number.</summary>
    public static Stroke[] Read(string file) =>
    [
        .. from line in File.ReadLines(file)
           let words = line.Split('\t')
           group int.Parse(words[1], CultureInfo.InvariantCulture) by double.Parse(words[0], CultureInfo.InvariantCulture) into notes
           select new Stroke(notes.Key, [.. notes]),
    ];
}

internal readonly record struct Strike(double At, int Pitch)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{At:0.000}\t{Pitch}");
}

/// <summary>Passes recordings to the detector, as the microphone would.</summary>
internal static class Hearing
{
    /// <summary>A strike up to this many seconds after its note still belongs to it.</summary>
    public const double Latest = 0.2;

    /// <summary>Calls back for each window, with the time of its end in seconds.</summary>
    public static void Play(AudioClip recording, Action<double, DetectionOutput> heard) => Play(recording.ToMono(AudioController.sampleRate), heard);

    /// <summary>The same for samples at the microphone's rate.</summary>
    /// <param name="samples">The microphone's samples.</param>
    /// <param name="heard">Receives the detector's results.</param>
    /// <param name="played">What the program itself plays at the same time.</param>
    /// <param name="hearsSingleNotes">Detect only the strongest note, as in lessons on single notes.</param>
    public static void Play(float[] samples, Action<double, DetectionOutput> heard, float[]? played = null, bool hearsSingleNotes = false)
    {
        var own = new OwnSound();
        var window = new float[AudioController.WindowLength];
        var detector = new DetectionAlgorithm(AudioController.sampleRate) { HearsSingleNotes = hearsSingleNotes };
        var receiver = new Receiver(heard);
        detector.RegisterHandler(receiver);
        for (var end = AudioController.WindowLength; end <= samples.Length; end += AudioController.StepLength)
        {
            receiver.Now = (double)end / AudioController.sampleRate;
            samples.AsSpan(end - window.Length, window.Length).CopyTo(window);
            if (played is not null) own.TakeOut(window, played.AsSpan(end - AudioController.StepLength, AudioController.StepLength));
            detector.HandleData(window, own: own.Own);
        }
    }

    /// <summary>The detector's results for all windows, to judge them later.</summary>
    public static List<DetectionOutput> Windows(float[] samples, float[]? played = null, bool hearsSingleNotes = false)
    {
        var windows = new List<DetectionOutput>();
        Play(samples, (_, heard) => windows.Add(heard with
        {
            spectrum = [.. heard.spectrum],
            noteSpectrum = [.. heard.noteSpectrum],
            newSound = [.. heard.newSound],
            noteMaxes = [.. heard.noteMaxes],
            thresholds = [.. heard.thresholds],
            noteStrikes = [.. heard.noteStrikes],
            noteAttacks = [.. heard.noteAttacks],
            noteGrowths = [.. heard.noteGrowths],
            noteRingings = [.. heard.noteRingings],
            noteRingingsCount = [.. heard.noteRingingsCount],
        }), played, hearsSingleNotes);
        return windows;
    }

    /// <summary>The end of a window in the recording, in seconds.</summary>
    public static double EndOfWindow(int window) => (AudioController.WindowLength + window * AudioController.StepLength) / (double)AudioController.sampleRate;

    public static List<Strike> Strikes(AudioClip recording)
    {
        var strikes = new List<Strike>();
        Play(recording, (now, heard) => strikes.AddRange(Strikes(now, heard)));
        return strikes;
    }

    public static IEnumerable<Strike> Strikes(double now, DetectionOutput heard) =>
        from i in Enumerable.Range(0, DetectionOutput.NoteCount)
        where heard.noteStrikes[i]
        select new Strike(now, i + DetectionOutput.LowestPitch);

    /// <summary>The strongest note; empty if none is strong enough.</summary>
    public static IEnumerable<Strike> Strongest(double now, DetectionOutput heard) =>
        heard.fundamentalNote < 0 ? [] : [new Strike(now, (int)Math.Round(heard.fundamentalNote) + DetectionOutput.LowestPitch)];

    /// <summary>For each note of a stroke, the seconds until it was detected; NaN if it wasn't.</summary>
    public static double[] Delays(Stroke stroke, IReadOnlyCollection<Strike> strikes) =>
    [
        .. from pitch in stroke.Pitches
           select strikes.Where(strike => strike.Pitch == pitch && strike.At > stroke.At && strike.At <= stroke.At + Latest)
               .Select(strike => strike.At - stroke.At).FirstOrDefault(double.NaN),
    ];

    private sealed class Receiver(Action<double, DetectionOutput> heard) : IHandler
    {
        public double Now { get; set; }

        public void Handle(DetectionOutput output) => heard(Now, output);
    }
}
