/*
 * Simulates guitarists who play to a NotesMemoryWalk while its confirming click sounds into the
 * same microphone, and prints how many strokes count, count twice or are called wrong. Print runs
 * seeded takes in parallel for each loudness and pace, and sums their tallies. A Take owns one
 * buffer that starts as the noise of a room; while Hearing.Play goes through it, the callback adds
 * clicks and strokes to it. What the walk counts thus decides what it hears next.
 */
using MeltySynth;
using Quenta.Audio;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Sounds;
using Key = Quenta.Sounds.Key;

namespace Quenta.Listen;

/// <summary>Measures whether the click that confirms a right note costs the player the next one, when the microphone hears it.</summary>
internal static class TrainerSurvey
{
    private const int Rate = AudioController.sampleRate;
    private const int TakesOfEach = 40;
    private const int Notes = 5;

    // In seconds.
    private const double Ring = 2.5;
    private const double Longest = 40;
    /// <summary>
    /// In seconds: a stroke that hasn't counted is trusted for this long, and the player goes on to
    /// the next note; after that the current note is struck again.
    /// </summary>
    private const double Ahead = .45;
    private const double LongestDelay = .25;

    private const float Peak = .3f;

    /// <summary>Nylon, steel, jazz and clean electric guitar.</summary>
    private static readonly int[] Guitars = [24, 25, 26, 27];

    /// <summary>How loud the click arrives, in decibels relative to the loudest note of the player.</summary>
    private static readonly double[] Levels = [double.NegativeInfinity, -30, -18, -6, 0];

    private static readonly double[] Paces = [.6, 1, 2, 3, 4];

    public static void Print(SoundFont[] fonts)
    {
        Console.WriteLine($"{"click",8}{"notes a second",16}{"counted",10}{"counted twice",15}{"called wrong",14}");
        foreach (var level in Levels)
        {
            foreach (var pace in Paces)
            {
                // Seeds 0 to 39 come back for each level and pace, so all rows start with the same
                // rooms, guitars, delays and notes.
                var takes = Enumerable.Range(0, TakesOfEach).AsParallel().Select(seed => new Take(fonts, level, pace, seed).Play()).ToArray();
                // Dividing by a hundredth of the strokes gives percentages: with 400 strokes, 380
                // counted notes are 380 / 4 = 95 %.
                var strokes = takes.Sum(take => take.Strokes) / 100.0;
                Console.WriteLine($"{level,5} dB{pace,16}{takes.Sum(take => take.Counted) / strokes,8:0.0} %{takes.Sum(take => take.Twice) / strokes,13:0.0} %{takes.Sum(take => take.Wrong) / strokes,12:0.0} %");
            }
        }
    }

    /// <summary>A player who finds all notes, and doesn't wait for the click.</summary>
    private sealed class Take(SoundFont[] fonts, double level, double pace, int seed)
    {
        private readonly Random _random = new(seed);
        private readonly List<(InteractiveNote Note, int At, float[] Sound)> _ringing = [];
        private readonly float[] _samples = new float[(int)(Longest * Rate)];
        private Room _room = Room.All[0];

        public (int Strokes, int Counted, int Twice, int Wrong) Play()
        {
            _room = Room.All[_random.Next(Room.All.Length)];
            _room.Record(_samples, seed).CopyTo(_samples, 0);
            // The noise is already in the buffer; without this, each added sound would bring it in
            // again.
            _room = _room with { Noise = 0 };
            var guitar = new Player(fonts[_random.Next(fonts.Length)], Guitars[_random.Next(Guitars.Length)]);
            var (delay, fret) = (LongestDelay * _random.NextDouble(), _random.Next(6));
            var places = Enumerable.Range(0, 100).Select(_ => InteractiveNote.At(_random.Next(NeckPlan.Strings), fret + _random.Next(4)));
            var walk = new NotesMemoryWalk(new StepSheet([.. places.DistinctBy(note => note.pitchNumber % 12).Take(Notes).Select(note => new PlayStep([note]))]), new Random(seed));
            float[] click = [.. Platform.Sounds.Read("sounds/metronome.ogg")!.ToMono(Rate), .. new float[Rate / 2]];
            // A level of negative infinity gives a gain of 0, so that row has no audible click; at
            // -6 dB the click's highest sample is about .15.
            var gain = (float)Math.Pow(10, level / 20) * Peak / click.Max();
            int strokes = 0, counted = 0, twice = 0, wrong = 0, pending = 0, struck = -1;
            double next = .6, last = 0;
            Hearing.Play(_samples, (now, heard) =>
            {
                if (walk.Hear(heard, now))
                {
                    // A stroke sets how many notes may still count, so a note that counts beyond
                    // that number was heard twice.
                    if (pending-- > 0) counted++;
                    else twice++;
                    Add([.. click.Select(sample => gain * sample)], (int)((now + delay) * Rate));
                }
                else if (walk.HasHeardOther) wrong++;
                if (now < next || walk.IsDone) return;
                // The next note is known before the last one counts.
                var isAhead = struck == walk.Count && now - last < Ahead;
                (struck, pending, last) = (walk.Count + (isAhead ? 1 : 0), isAhead ? 2 : 1, now);
                // Suppose 3 notes have counted and the last stroke was for the fourth. If it is
                // still uncounted .3 s later, the player strikes the fifth, and two notes are
                // pending. If the count is still 3 at the next stroke, struck is 4 and no longer
                // matches, so the fourth is repeated.
                Strike(guitar, (isAhead ? walk.Steps[walk.Next] : walk.Current).Notes[0], (int)(now * Rate));
                strokes++;
                next += (.9 + .2 * _random.NextDouble()) / pace;
            });
            return (strokes, counted, twice, wrong);
        }

        private void Strike(Player guitar, InteractiveNote note, int at)
        {
            // A string ends when it is struck again, or when its finger moves on.
            foreach (var old in _ringing.Where(old => old.Note.fret > 0 || old.Note.stringNumber == note.stringNumber).ToList())
            {
                _ringing.Remove(old);
                // The old sound is already mixed in, so its negative is added on top: nothing
                // before the new stroke, then rising to full strength within 20 ms. This cancels
                // only if the room treats both alike, so they need the same seed and no noise.
                Add([.. old.Sound.Select((sample, i) => -sample * Math.Clamp((old.At + i - at) / (.02f * Rate), 0, 1))], old.At);
            }
            var sound = new AudioClip(guitar.Play(Ring, new Key(0, note.pitchNumber, Ring, 90)), 1, Player.Rate).ToMono(Rate);
            // The random factor lies between 1 and about .32, which makes a stroke up to 10 dB
            // quieter than Peak.
            var gain = Peak / sound.Max(Math.Abs) * (float)Math.Pow(10, -_random.NextDouble() / 2);
            _ringing.Add((note, at, [.. sound.Select(sample => gain * sample)]));
            Add(_ringing[^1].Sound, at);
        }

        private void Add(float[] sound, int at)
        {
            var heard = _room.Record(sound, seed);
            for (var i = 0; i < Math.Min(heard.Length, _samples.Length - at); i++) _samples[at + i] += heard[i];
        }
    }
}
