/*
 * Plays synthetic guitars and pianos to the app's pitch detection and prints how often, and how
 * soon, the listening logic reaches an answer. PrintStrings and PrintKeys run seeded takes in
 * parallel, and each take draws its keys, has Record turn them into a room recording, and feeds
 * that to a Tuner. The Tuner cuts the recording into overlapping windows and passes each reading
 * to a callback, which drives a StringTuning or a KeyEar. A take without an answer returns NaN as
 * its time, and the tables filter that out before they take the median.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>Measures the pages that listen like a tuner: how they judge an open string, and which piano keys they mistake for the right one.</summary>
internal static class TunerSurvey
{
    private const int TakesOfEach = 400;
    private const double First = .3;
    private const float Peak = .3f;

    private const int Plucks = 4;
    private const double SecondsOfPluck = 3;

    /// <summary>The largest error of a string that was tuned with care, in cents.</summary>
    private const double Careful = 2;

    private const int MiddleC = 60;
    private const double ShortestPress = .5;
    private const double LongestPress = 1.5;
    private const double QuickPress = .25;

    /// <summary>
    /// The row of keys in AnswerKey has to contain these, or its takes could not press the right
    /// key.
    /// </summary>
    private static readonly int[] Learned = [MiddleC, MiddleC + 2, MiddleC + 4];

    /// <param name="guitars">Each plays keys for a given number of seconds.</param>
    public static void PrintStrings(Func<double, IEnumerable<Key>, float[]>[] guitars)
    {
        Console.WriteLine($"{"",-10}{"plucked",-25}{"in tune",8}{"out of tune",14}{"at once",10}{"median",11}");
        foreach (var (name, isTest, least, most) in new[]
                 { ("in tune, to be tested", true, 0, Careful), ("15 to 60 cents off", true, 15, 60), ("1 to 2 half steps off", true, 100, 200), ("in tune, to be tuned", false, 0, Careful) })
        {
            var answers = Takes(seed => AnswerString(seed, isTest, least, most, guitars));
            // Sorted for the median, which is the element at half the length: number 200 of 400,
            // counted from 0. Without any answer, ElementAtOrDefault makes it 0 ms.
            var delays = answers.Select(answer => answer.After).Where(double.IsFinite).Order().ToArray();
            // A take is out of tune only if an answer came; one that never answered and isn't in
            // tune appears in neither column. An answer is at once if it came before the second
            // pluck.
            Console.WriteLine($"{"strings",-10}{name,-25}{Percent(answers.Count(answer => answer.IsInTune)),6} %{Percent(answers.Count(answer => double.IsFinite(answer.After) && !answer.IsInTune)),12} %"
                + $"{Percent(delays.Count(delay => delay < SecondsOfPluck)),8} %{1000 * delays.ElementAtOrDefault(delays.Length / 2),8:0} ms");
        }
    }

    /// <param name="pianos">Each plays keys for a given number of seconds.</param>
    public static void PrintKeys(Func<double, IEnumerable<Key>, float[]>[] pianos)
    {
        // A static setting shared by the parallel takes, so it is set before they start; it stays
        // on piano afterwards.
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano, IsOnScreen: false);
        Console.WriteLine($"{"",-10}{"pressed",-25}{"passed",8}{"median",10}");
        foreach (var (name, steps) in new (string, int[])[] { ("the right one", [0]), ("a step off", [-2, -1, 1, 2]), ("an octave higher", [12]), ("an octave lower", [-12]), ("all keys in a row", []) })
        {
            var delays = Takes(seed => AnswerKey(seed, steps, pianos)).Where(double.IsFinite).Order().ToArray();
            Console.WriteLine($"{"keys",-10}{name,-25}{Percent(delays.Length),6} %{1000 * delays.ElementAtOrDefault(delays.Length / 2),7:0} ms");
        }
    }

    /// <summary>
    /// The answers come in no fixed order, because the parallel query isn't told to keep it;
    /// callers may only count or sort them.
    /// </summary>
    private static T[] Takes<T>(Func<int, T> answer) => [.. Enumerable.Range(0, TakesOfEach).AsParallel().Select(answer)];

    /// <summary>
    /// The count must come from the takes of a single case: 390 of 400 gives 97.5.
    /// </summary>
    private static string Percent(int count) => $"{100.0 * count / TakesOfEach:0.0}";

    private static (double After, bool IsInTune) AnswerString(int seed, bool isTest, double least, double most, Func<double, IEnumerable<Key>, float[]>[] guitars)
    {
        var random = new Random(seed);
        var line = random.Next(NeckPlan.Strings);
        // The error has a random direction: for 15 to 60 cents, a draw of .5 gives 37.5 cents
        // sharp or flat.
        var cents = (least + (most - least) * random.NextDouble()) * (random.Next(2) == 0 ? 1 : -1);
        // The plucks start at .3, 3.3, 6.3 and 9.3 s, and each ends .02 s before the same key is
        // struck again.
        Key[] keys = [.. Enumerable.Range(0, Plucks).Select(i => new Key(First + i * SecondsOfPluck, Content.Technical.OpenStrings[line], SecondsOfPluck - .02, random.Next(30, 120)))];
        var tuning = new StringTuning(line, isTest);
        var after = double.NaN;
        new Tuner(AudioController.ebgdaeNames[^(line + 1)], (now, _, heard) =>
        {
            if (tuning.Hear(heard)) after = now - First;
        }).Listen(Record(keys, First + Plucks * SecondsOfPluck, cents, guitars, random, seed));
        return (after, tuning.IsInTune);
    }

    /// <param name="steps">The possible distances of the pressed key from the right one; if empty, all white keys are pressed quickly.</param>
    private static double AnswerKey(int seed, int[] steps, Func<double, IEnumerable<Key>, float[]>[] pianos)
    {
        var random = new Random(seed);
        var due = Learned[random.Next(Learned.Length)];
        var strength = random.Next(30, 110);
        int[] row = [0, 2, 4, 5, 7, 9, 11, 12, 11, 9, 7, 5, 4, 2, 0, -1];
        // The row takes a new key every .25 s, and the delay still counts from the first one. If
        // the right key is two steps up the row, it is pressed only .5 s after First, so its delay
        // includes that time.
        Key[] keys = steps.Length > 0 ? [new Key(First, due + steps[random.Next(steps.Length)], ShortestPress + (LongestPress - ShortestPress) * random.NextDouble(), strength)]
            : [.. row.Select((step, i) => new Key(First + i * QuickPress, MiddleC + step, QuickPress, strength))];
        var ear = new KeyEar();
        var after = double.NaN;
        new Tuner("", (now, pitch, _) =>
        {
            ear.Hear(pitch, now);
            // Only the first match counts, since the ear may name the key again in later windows.
            if (ear.Key == due && double.IsNaN(after)) after = now - First;
        }).Listen(Record(keys, keys[^1].At + LongestPress + First, 0, pianos, random, seed));
        return after;
    }

    private static float[] Record(Key[] keys, double length, double cents, Func<double, IEnumerable<Key>, float[]>[] players, Random random, int seed)
    {
        // Sound is detuned by changing its speed, so the times are stretched to compensate.
        var speed = Math.Pow(2, cents / 1200);
        // At 100 cents the speed is about 1.059: a key due at 3.3 s is rendered at 3.496 s, and
        // labelling the samples with a rate higher by the same factor brings it back to 3.3 s, a
        // half step higher.
        var played = players[random.Next(players.Length)](length * speed, keys.Select(key => key with { At = key.At * speed, Length = key.Length * speed }));
        // The lower bound avoids a division by zero when the players return silence.
        var gain = Peak / Math.Max(1e-6f, played.Max(Math.Abs));
        var heard = new AudioClip([.. played.Select(sample => gain * sample)], 1, (int)(Player.Rate * speed)).ToMono(AudioController.sampleRate);
        return Room.All[random.Next(Room.All.Length)].Record(heard, seed);
    }

    /// <summary>Passes on the tuner's readings: the time, the pitch of the nearest key, and the distance to the string in cents.</summary>
    /// <param name="name">The string to compare with; empty for the piano.</param>
    private sealed class Tuner(string name, Action<double, int?, double?> heard) : ITunerDelegate
    {
        private double _now;

        public void Listen(float[] samples)
        {
            var detector = new DetectionAlgorithm(AudioController.sampleRate);
            detector.RegisterHandler(new AudioController { enableTuner = true, tunerDelegate = this });
            for (var end = AudioController.WindowLength; end <= samples.Length; end += AudioController.StepLength)
            {
                // The time of a reading is the end of its window, when its last sample has
                // arrived. It must be set before HandleData, because the delegate methods read it.
                _now = (double)end / AudioController.sampleRate;
                detector.HandleData(samples.AsSpan(end - AudioController.WindowLength, AudioController.WindowLength), enableTuner: true);
            }
        }

        string ITunerDelegate.AudioControllerDidReceiveTunerData(AudioController audioController, double frequency, double amplitude,
            double cents, string closestNoteName, string actualClosestNoteName, double actualClosestNoteCents)
        {
            // For a string, readings that are closest to another string are dropped, as their
            // cents refer to that one.
            if (name.Length == 0 || closestNoteName == name) heard(_now, KeyEar.KeyOf(frequency), cents);
            return name;
        }

        /// <summary>
        /// Nulls are passed on whatever the name is, so the listeners also learn about the gaps.
        /// </summary>
        void ITunerDelegate.AudioControllerDidReceiveEmptyTunerData(AudioController audioController) => heard(_now, null, null);
    }
}
