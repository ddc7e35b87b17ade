using System.Globalization;
using Quenta.Audio;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>When, in seconds, and which notes together, as MIDI numbers.</summary>
internal readonly record struct Stroke(double At, params int[] Pitches)
{
    /// <summary>How many of its notes have to be struck before the game lets the others join in.</summary>
    public int Needed => Math.Min(Pitches.Length, Math.Max(3, Pitches.Length - 2));

    /// <summary>Reads lines of seconds and MIDI number.</summary>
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

/// <summary>Plays recorded samples to the detector as the microphone would bring them.</summary>
internal static class Hearing
{
    /// <summary>A strike this many seconds after its note still belongs to it.</summary>
    public const double Latest = 0.2;

    /// <summary>Calls back for each window, with the seconds at its end.</summary>
    public static void Play(AudioClip recording, Action<double, DetectionOutput> heard) => Play(recording.ToMono(AudioController.sampleRate), heard);

    /// <summary>The same for samples as the microphone brings them.</summary>
    /// <param name="samples">What it brings.</param>
    /// <param name="heard">Gets what is heard.</param>
    /// <param name="played">What the program itself plays meanwhile.</param>
    public static void Play(float[] samples, Action<double, DetectionOutput> heard, float[]? played = null)
    {
        var own = new OwnSound();
        var window = new float[AudioController.WindowLength];
        var detector = new DetectionAlgorithm(AudioController.sampleRate);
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

    /// <summary>Everything that was heard, to be judged later.</summary>
    public static List<DetectionOutput> Windows(float[] samples, float[]? played = null)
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
        }), played: played);
        return windows;
    }

    /// <summary>Seconds of the recording until the end of its window of that number.</summary>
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

    /// <summary>The strongest note, or nothing when none is strong enough.</summary>
    public static IEnumerable<Strike> Strongest(double now, DetectionOutput heard) =>
        heard.fundamentalNote < 0 ? [] : [new Strike(now, (int)Math.Round(heard.fundamentalNote) + DetectionOutput.LowestPitch)];

    /// <summary>For each note of a stroke, after how many seconds it was struck; not a number when it wasn't.</summary>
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
