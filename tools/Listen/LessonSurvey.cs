using MeltySynth;
using Quenta.Audio;
using Quenta.Lessons;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>How surely and how quickly a page of a lesson answers the right note or chord, and how often it takes something else for it.</summary>
internal static class LessonSurvey
{
    private const int Frets = 6;
    private const int TakesOfEach = 700;

    // Seconds: another page was played before, this one begins to listen, and is played.
    private const double Before = .1;
    private const double Listens = .9;
    private const double Struck = 1.2;
    private const double End = 2.5;
    private const int Talk = 5;

    /// <summary>Open chords, barre chords, and parts of chords as the trainers ask for them.</summary>
    private static readonly string[] Chords =
    [
        "022100", "x02220", "xx0232", "320003", "320033", "x32010", "x02210", "022000", "xx0231", "133211", "x35543", "x24432", "x21202", "xx2021",
        "02xxxx", "13xxxx", "35xxxx", "x02xxx", "xx02xx", "022xxx", "x022xx", "xx022x", "xx222x", "xx2224", "xx2xx4", "xxx212",
    ];

    private static readonly string[] Places = [.. from line in Enumerable.Range(0, NeckPlan.Strings) from fret in Enumerable.Range(0, Frets) select Nothing.With(line, (char)('0' + fret))];

    private static readonly string[] Plays = ["the right one", "a fret off", "another string", "a string left out", "another one", "somebody talks"];

    private static string Nothing => new('x', NeckPlan.Strings);

    public static void Print(SoundFont[] fonts, AudioClip[] talks)
    {
        var beginners = (from font in fonts from program in new[] { 24, 25, 26, 27 } select new Beginner(font, program)).ToArray();
        var voices = talks.Select(talk => talk.ToMono(AudioController.sampleRate)).ToArray();
        Console.WriteLine($"{"",-10}{"played",-20}{"passed",8}{"median",10}{"98 %",10}");
        foreach (var (name, shapes) in new[] { ("notes", Places), ("chords", Chords) })
            foreach (var play in Plays)
            {
                if (play == (shapes == Places ? "a string left out" : "another string") || (play == "somebody talks" && talks.Length == 0)) continue;
                var answers = Enumerable.Range(0, TakesOfEach).AsParallel().Select(seed => Answer(play, shapes, beginners, voices, seed)).ToArray();
                var delays = answers.Where(double.IsFinite).Order().ToArray();
                Console.WriteLine($"{name,-10}{play,-20}{100.0 * delays.Length / answers.Length,6:0.0} %{1000 * delays.ElementAtOrDefault(delays.Length / 2),7:0} ms{1000 * delays.ElementAtOrDefault(98 * delays.Length / 100),7:0} ms");
            }
    }

    /// <summary>After how many seconds a page is passed; not a number when it isn't.</summary>
    private static double Answer(string play, string[] shapes, Beginner[] beginners, float[][] voices, int seed)
    {
        var random = new Random(seed);
        var due = Any(shapes);
        var room = Room.All[random.Next(Room.All.Length)];
        if (play == "somebody talks")
        {
            var voice = Any(voices);
            var start = random.Next(voice.Length - Talk * AudioController.sampleRate);
            return Listen(due, room.Record(voice[start..(start + Talk * AudioController.sampleRate)], seed), 0);
        }
        // Who strikes more strings than asked for plays the right ones too.
        var played = due;
        while (play != Plays[0] && Holds(played, due)) played = Other(play, due, shapes, random);
        var before = Any(shapes);
        var isFirst = Holds(before, due) || random.Next(2) == 0;
        var beginner = Any(beginners);
        var samples = isFirst ? beginner.Play(End, random, (Struck, played)) : beginner.Play(End, random, (Before, before), (Struck, played));
        return Listen(due, room.Record(samples, seed), Listens) - Struck;

        T Any<T>(T[] all) => all[random.Next(all.Length)];
    }

    private static string Other(string play, string due, string[] shapes, Random random)
    {
        if (play == "another one") return shapes[random.Next(shapes.Length)];
        var lines = Enumerable.Range(0, NeckPlan.Strings).Where(line => due[line] != 'x').ToArray();
        var line = lines[random.Next(lines.Length)];
        return play switch
        {
            "a fret off" => due.With(line, (char)(due[line] + (due[line] == '0' || random.Next(2) == 0 ? 1 : -1))),
            "a string left out" => due.With(line, 'x'),
            _ => Nothing.With(random.Next(NeckPlan.Strings), due[line]),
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

    private static bool Holds(string shape, string notes) =>
        Beginner.NotesOf(notes).All(note => Beginner.NotesOf(shape).Any(other => other.pitchNumber == note.pitchNumber));

    private static string With(this string shape, int line, char fret) => shape[..line] + fret + shape[(line + 1)..];
}
