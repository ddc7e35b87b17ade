using MeltySynth;
using Quenta.Audio;
using Quenta.Lessons;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>Measures how reliably and how fast a lesson recognizes the right note or chord, and how often it mistakes other sounds for it.</summary>
internal static class LessonSurvey
{
    private const int Frets = 6;
    private const int TakesOfEach = 700;

    private static readonly string[] Parts = ["notes", "chords", "power", "strings", "keys"];

    /// <summary>Nylon, steel, jazz and clean electric guitar.</summary>
    private static readonly int[] Guitars = [24, 25, 26, 27];

    /// <summary>Grand piano, bright piano and electric piano.</summary>
    private static readonly int[] Pianos = [0, 1, 4];

    /// <summary>The smallest number of strings for which a barre leaves none of them open.</summary>
    private const int BarreStrings = 5;

    // In seconds: the previous page is played, this one starts to listen, and it is played.
    private const double Before = .1;
    private const double Listens = .9;
    private const double Struck = 1.2;
    private const double End = 2.5;
    private const double StruckLate = 3;
    private const double LateEnd = 4.5;
    private const int Others = 6;

    // In ear training, the program plays the next note here, and listens again after that.
    private const double Asks = .65;
    private const double Asked = 1.85;
    private const double ListensAgain = 1.95;
    private const double RingTime = .15;
    private const double RingsFrom = 1;
    private const double RingsUntil = 4;

    /// <summary>Seconds of television, and of a piano next door. Each take uses a part of them.</summary>
    private const int Programme = 300;
    private const int Pianists = 8;

    // While the player plays, the television is softer by this many decibels.
    private const double Softest = 25;
    private const double Loudest = 10;

    // A player who searches quickly plays this many wrong notes before the right one, this many seconds apart.
    private const int Tries = 5;
    private const double QuickestTry = .25;
    private const double SlowestTry = .5;

    /// <summary>Open chords, barre chords, and the partial chords that trainers ask for.</summary>
    private static readonly string[] Chords =
    [
        "022100", "x02220", "xx0232", "320003", "320033", "x32010", "x02210", "022000", "xx0231", "133211", "x35543", "x24432", "x21202", "xx2021",
        "02xxxx", "13xxxx", "35xxxx", "x02xxx", "xx02xx", "022xxx", "x022xx", "xx022x", "xx222x", "xx2224", "xx2xx4", "xxx212",
    ];

    /// <summary>Power chords on the low strings, whose notes share most overtones.</summary>
    private static readonly string[] Powerful = ["02xxxx", "13xxxx", "24xxxx", "35xxxx", "57xxxx", "x02xxx", "x13xxx", "x24xxx", "x35xxx", "022xxx", "133xxx", "355xxx", "x022xx", "x133xx", "x355xx"];

    private static readonly string[] Places = [.. from line in Enumerable.Range(0, NeckPlan.Strings) from fret in Enumerable.Range(0, Frets) select Nothing.With(line, (char)('0' + fret))];

    /// <summary>Chords that share strings, so that a ringing one could be mistaken for the other.</summary>
    private static readonly (string Due, string Before)[] Relatives = [.. from pair in new[] { ("x32010", "x02210"), ("320003", "022000"), ("xx0232", "xx0233"), ("022100", "022000"), ("x02220", "x02210") }
        from each in new[] { pair, (pair.Item2, pair.Item1) } select each];

    /// <summary>Power chords, each with the one on the strings below, which was due before.</summary>
    private static readonly (string Due, string Before)[] PowerChords = [("x02xxx", "02xxxx"), ("xx02xx", "x02xxx"), ("x022xx", "022xxx"), ("xx022x", "x022xx")];

    private const string Right = "the right one";
    private const string InCompany = "while a television runs";
    private const string Quick = "after quick tries";
    private const string Lower = "an octave lower";
    private const string Twice = "the same, up to twice";
    private const string AskedAgain = "asked again, rings on";
    private const string RingsOn = "it only rings on";
    private const string RelativeRingsOn = "a relative rings on";
    private const string LastPower = "the last power chord";

    private static readonly string[] NotePlays = [Right, InCompany, Quick, "a fret off", Lower, "another string", "another one", AskedAgain];

    private static readonly string[] ChordPlays =
        [Right, InCompany, "other strings too", Twice, "a finger a fret off", "a finger forgotten", "a string muted", "another one", LastPower, RingsOn, RelativeRingsOn];

    private const string RootAlone = "its root alone";
    private const string Rootless = "without its root";

    private static readonly string[] PowerPlays = [Right, "another one", RootAlone, Rootless];

    private static string Nothing => new('x', NeckPlan.Strings);

    /// <param name="fonts">Sound fonts, whose guitars are used. Without any, the strings are synthesized, and nobody else is heard.</param>
    /// <param name="talks">Recordings of people talking.</param>
    /// <param name="words">Selects notes or chords, and what is played; empty for everything.</param>
    public static void Print(SoundFont[] fonts, AudioClip[] talks, string[] words)
    {
        if (fonts.Length == 0) talks = [];
        if (IsWanted("strings", Parts)) TunerSurvey.PrintStrings(fonts.Length == 0 ? [PluckedGuitar.Play, ModelGuitar.Play] : Players(Guitars));
        if (IsWanted("keys", Parts) && fonts.Length > 0) TunerSurvey.PrintKeys(Players(Pianos));
        Beginner[] beginners = fonts.Length == 0 ? [new(PluckedGuitar.Play)] : [.. from font in fonts from program in Guitars select new Beginner(font, program), .. fonts.Select(_ => new Beginner(ModelGuitar.Play))];
        var voices = talks.Select(talk => talk.ToMono(AudioController.sampleRate)).ToArray();
        float[] television = talks.Length == 0 ? new float[Programme * AudioController.sampleRate] : Television.Play(fonts[0], voices, Programme, new Random(1));
        float[][] pianos = [.. Enumerable.Range(0, talks.Length == 0 ? 0 : Pianists).Select(i => Television.Piano(fonts[i % fonts.Length], Programme / Pianists, new Random(i)))];
        (string Name, float[][] Sounds)[] others = talks.Length == 0 ? [] : [("somebody talks", voices), ("a television runs", [television]), ("a piano next door", pianos)];
        string[] all = [.. NotePlays, .. ChordPlays, .. PowerPlays, .. others.Select(other => other.Name)];
        Console.WriteLine($"{"",-10}{"played",-25}{"passed",8}{"median",10}{"98 %",10}");
        foreach (var (name, shapes, plays) in new[] { ("notes", Places, NotePlays), ("chords", Chords, ChordPlays), ("power", Powerful, PowerPlays) }.Where(part => IsWanted(part.Item1, Parts)))
        {
            foreach (var play in plays.Where(play => IsWanted(play, all))) Print(name, play, seed => Answer(play, shapes, beginners, television, seed));
            foreach (var (play, sounds) in others.Where(other => IsWanted(other.Name, all))) Print(name, play, seed => Answer(shapes, sounds, seed));
        }

        Func<double, IEnumerable<Sounds.Key>, float[]>[] Players(int[] programs) => [.. from font in fonts from program in programs select (Func<double, IEnumerable<Sounds.Key>, float[]>)new Sounds.Player(font, program).Play];

        bool IsWanted(string word, string[] among) => words.Contains(word) || !words.Intersect(among).Any();
    }

    private static void Print(string name, string play, Func<int, double> answer)
    {
        var answers = Enumerable.Range(0, TakesOfEach).AsParallel().Select(answer).ToArray();
        var delays = answers.Where(double.IsFinite).Order().ToArray();
        Console.WriteLine($"{name,-10}{play,-25}{100.0 * delays.Length / answers.Length,6:0.0} %{1000 * delays.ElementAtOrDefault(delays.Length / 2),7:0} ms{1000 * delays.ElementAtOrDefault(98 * delays.Length / 100),7:0} ms");
    }

    /// <summary>The seconds until the page is passed; NaN if it isn't.</summary>
    private static double Answer(string play, string[] shapes, Beginner[] beginners, float[] television, int seed)
    {
        var random = new Random(seed);
        var due = Any(play == Lower ? [.. shapes.Where(shape => OctaveBelow(shape) is not null)] : shapes, random);
        var room = Any(Room.All, random);
        var beginner = Any(beginners, random);
        if (play is RingsOn or RelativeRingsOn)
        {
            (due, var last) = play == RingsOn ? (due, due) : Any(Relatives, random);
            return Listen(due, room.Record(beginner.Play(RingsUntil, random, (Before, last)), seed), RingsFrom) - RingsFrom;
        }
        if (play == LastPower)
        {
            (due, var last) = Any(PowerChords, random);
            return Listen(due, room.Record(beginner.Play(End, random, (Before, last), (Struck, last)), seed), Listens) - Struck;
        }
        if (play == AskedAgain)
        {
            var samples = beginner.Play(RingsUntil, random, (Before, due));
            Television.Add(samples, Any(beginners, random).Play(Asked, random, (Asks, due)), random.NextSingle());
            return ListenAgain(due, room.Record(samples, seed)) - ListensAgain;
        }
        if (play is InCompany or Quick)
        {
            var samples = play == Quick ? beginner.Play(LateEnd, random, [.. Tried(due, shapes, random), (StruckLate, due)]) : beginner.Play(LateEnd, random, (StruckLate, due));
            if (play == InCompany) Television.Add(samples, Part(television, LateEnd, random), (float)Math.Pow(10, -(Loudest + (Softest - Loudest) * random.NextDouble()) / 20));
            var late = Listen(due, room.Record(samples, seed), Before) - StruckLate;
            // Another sound has passed the page.
            return late > 0 ? late : double.NaN;
        }
        if (play == Twice) return Listen(due, room.Record(beginner.Play(LateEnd, random, (Struck, due.Replace('x', '0')), (StruckLate, due.Replace('x', '0'))), seed), Listens) - Struck;
        // A player who strikes too many strings also plays the right ones.
        var played = play == "other strings too" ? due.Replace('x', '0') : due;
        while (play is not (Right or "other strings too") && Holds(played, due)) played = Other(play, due, shapes, random);
        var before = Any(shapes, random);
        var isFirst = Holds(before, due) || random.Next(2) == 0;
        var heard = isFirst ? beginner.Play(End, random, (Struck, played)) : beginner.Play(End, random, (Before, before), (Struck, played));
        return Listen(due, room.Record(heard, seed), Listens) - Struck;
    }

    /// <summary>The same while nobody is playing.</summary>
    private static double Answer(string[] shapes, float[][] sounds, int seed)
    {
        var random = new Random(seed);
        var sound = Part(Any(sounds, random), Others, random);
        return Listen(Any(shapes, random), Any(Room.All, random).Record(sound, seed), 0);
    }

    private static float[] Part(float[] sound, double seconds, Random random)
    {
        var length = (int)(seconds * AudioController.sampleRate);
        return [.. sound.AsSpan(random.Next(sound.Length - length), length)];
    }

    /// <summary>Wrong notes that the player tries before the right one.</summary>
    private static IEnumerable<(double At, string Shape)> Tried(string due, string[] shapes, Random random)
    {
        var pace = QuickestTry + (SlowestTry - QuickestTry) * random.NextDouble();
        return [.. Enumerable.Range(1, Tries).Reverse().Select(i => (StruckLate - i * pace, Enumerable.Repeat(0, 1000).Select(_ => Any(shapes, random)).First(shape => !Sounds(shape, due))))];
    }

    /// <summary>Whether a note could be mistaken for the right one, because it is an octave or a twelfth away.</summary>
    private static bool Sounds(string shape, string due) =>
        Math.Abs(Beginner.NotesOf(shape)[0].pitchNumber - Beginner.NotesOf(due)[0].pitchNumber) is 0 or 12 or 19 or 24;

    private static string? OctaveBelow(string place) =>
        Array.Find(Places, other => Beginner.NotesOf(other)[0].pitchNumber == Beginner.NotesOf(place)[0].pitchNumber - 12);

    private static T Any<T>(T[] all, Random random) => all[random.Next(all.Length)];

    private static string Other(string play, string due, string[] shapes, Random random)
    {
        if (play == "another one") return Any(shapes, random);
        if (play == Lower) return OctaveBelow(due)!;
        var root = due.IndexOfAny([.. "0123456789"]);
        if (play == RootAlone) return Nothing.With(root, due[root]);
        if (play == Rootless) return due.With(root, 'x');
        if (play == "another string") return Nothing.With(random.Next(NeckPlan.Strings), due.First(char.IsDigit));
        // Choose a pressed string, or the only open one.
        var lines = Enumerable.Range(0, NeckPlan.Strings).Where(line => due[line] is > '0' and not 'x').DefaultIfEmpty(due.IndexOf('0')).ToArray();
        var line = Any(lines, random);
        var lowest = due.Count(char.IsDigit) >= BarreStrings ? due.Min() : '0';
        return play switch
        {
            "a finger forgotten" => due.With(line, due[line] > lowest ? lowest : '0'),
            "a string muted" => due.With(line, 'm'),
            _ => due.With(line, (char)(due[line] + (due[line] == '0' || random.Next(2) == 0 ? 1 : -1))),
        };
    }

    private static double Listen(string due, float[] samples, double from)
    {
        var page = new StepWalk(new StepSheet([new PlayStep(Beginner.NotesOf(due))]));
        var answer = double.NaN;
        Hearing.Play(samples, (now, heard) =>
        {
            if (now >= from && page.Hear(heard, now)) answer = now;
        });
        return answer;
    }

    /// <summary>When the same note counts for the second time. The program doesn't listen while it asks for it.</summary>
    private static double ListenAgain(string due, float[] samples)
    {
        var note = new PlayStep(Beginner.NotesOf(due));
        var page = new StepWalk(new StepSheet([note, note]), RingTime);
        var answer = double.NaN;
        Hearing.Play(samples, (now, heard) =>
        {
            if (now is > Asks and < ListensAgain) page.BeDeafUntil(now);
            else if (page.Hear(heard, now) && page.IsDone) answer = now;
        });
        return answer;
    }

    private static bool Holds(string shape, string notes) =>
        Beginner.NotesOf(notes).All(note => Beginner.NotesOf(shape).Any(other => other.pitchNumber == note.pitchNumber));

    private static string With(this string shape, int line, char fret) => shape[..line] + fret + shape[(line + 1)..];
}
