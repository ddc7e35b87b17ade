/*
 * Runs real recordings through the three things that listen to a guitar: the detection of strokes,
 * the walk through a lesson, and the tuner. Each recording is a pair of files with the same name,
 * an .ogg with the sound and a .txt with its strokes. The first test takes all recordings in the
 * folder, the others only the named ones.
 */
using Quenta.Audio;
using Quenta.Lessons;
using Quenta.Listen;
using Quenta.Platform;

namespace Quenta.Tests.Audio;

/// <summary>Recorded guitars with lists of their notes. `tools/Listen` renders them.</summary>
[Collection(nameof(RecordingTests))]
public class RecordingTests
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Audio", "Recordings");

    /// <summary>
    /// The folder is read when the tests are listed, so a new recording is covered without a change
    /// here, but needs its .txt.
    /// </summary>
    public static TheoryData<string> Names => [.. Directory.GetFiles(Folder, "*.ogg").Select(file => Path.GetFileNameWithoutExtension(file))];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_stroke_on_a_real_guitar_is_detected(string name)
    {
        var strikes = Hearing.Strikes(Recording(name));

        // A finite delay stands for a note that was found. Needed can be lower than the number of
        // notes in the stroke, and six is the number of strings.
        Assert.All(Notes(name), stroke => Assert.InRange(Hearing.Delays(stroke, strikes).Count(double.IsFinite), stroke.Needed, 6));
    }

    [Theory]
    [InlineData("steel-every-note")]
    [InlineData("clean-scale")]
    [InlineData("nylon-chords")]
    [InlineData("steel-30-cents-flat")]
    [InlineData("nylon-30-cents-sharp")]
    public void A_lesson_continues_with_every_stroke(string name)
    {
        var strokes = Notes(name);
        // Each stroke becomes one step with all of its pitches. The walk must be through all steps
        // at the end, so a single missed stroke would hold it up.
        var walk = new StepWalk(new StepSheet([.. strokes.Select(stroke => new PlayStep([.. stroke.Pitches.Select(pitch => new InteractiveNote(0, 0, pitch))]))]));

        Hearing.Play(Recording(name), (now, heard) => walk.Hear(heard, now));

        Assert.Equal(strokes.Length, walk.Count);
    }

    [Theory]
    [InlineData("steel-30-cents-flat", -30)]
    [InlineData("nylon-30-cents-sharp", 30)]
    public void The_tuner_shows_how_far_a_string_is_out_of_tune(string recording, double cents)
    {
        var tuner = new Readings();
        var samples = Recording(recording).ToMono(AudioController.sampleRate);
        var detector = new DetectionAlgorithm(AudioController.sampleRate);
        // The detector hands its output to this controller, which turns it into readings and
        // passes them to the tuner delegate.
        detector.RegisterHandler(new AudioController { enableTuner = true, tunerDelegate = tuner });

        // Half a second per string; the median reading counts.
        Assert.All(AudioController.ebgdaeNames, (guitarString, i) =>
        {
            // Readings of the string before would otherwise take part in the median.
            tuner.Heard.Clear();
            // Seven windows per string, 32 ms apart. For the first string they end between 0.65
            // and 0.842 s, for the next one half a second later.
            for (var end = 0.65 + 0.5 * i; end < 0.85 + 0.5 * i; end += 0.032)
                detector.HandleData(samples.AsSpan((int)(end * AudioController.sampleRate) - AudioController.WindowLength, AudioController.WindowLength), enableTuner: true);
            // The last string is still ringing a little.
            var heard = tuner.Heard.GroupBy(reading => reading.Name).MaxBy(readings => readings.Count())!.Select(reading => reading.Cents).Order().ToList();
            // The median comes from the name that was read most often; this makes sure that it's
            // the name of the expected string.
            Assert.Contains(tuner.Heard, reading => reading.Name == guitarString && reading.Cents == heard[heard.Count / 2]);
            // Two of the nylon strings are a little sharp in the recording.
            Assert.InRange(heard[heard.Count / 2] - cents, -2, 4);
        });
    }

    private static AudioClip Recording(string name) => Sounds.Decode(File.OpenRead(Path.Combine(Folder, name + ".ogg")), name);

    private static Stroke[] Notes(string name) => Stroke.Read(Path.Combine(Folder, name + ".txt"));

    private sealed class Readings : ITunerDelegate
    {
        public List<(string Name, double Cents)> Heard { get; } = [];

        /// <summary>
        /// Windows without a note add nothing to the readings.
        /// </summary>
        public void AudioControllerDidReceiveEmptyTunerData(AudioController audioController)
        {
        }

        public string AudioControllerDidReceiveTunerData(
            AudioController audioController, double frequency, double amplitude, double cents,
            string closestNoteName, string actualClosestNoteName, double actualClosestNoteCents)
        {
            Heard.Add((closestNoteName, cents));
            return "";
        }
    }
}
