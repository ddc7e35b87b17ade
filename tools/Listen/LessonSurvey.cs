using MeltySynth;
using Quenta.Audio;
using Quenta.Lessons;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>How quickly a page of a lesson answers the right note, and how often it takes another one for it.</summary>
internal static class LessonSurvey
{
    private const int Frets = 6;

    /// <summary>When the string is struck. The page listens from the start.</summary>
    private const double Struck = .5;

    private static readonly (string Name, int Program)[] Guitars = [("nylon", 24), ("steel", 25), ("clean", 27)];

    private static readonly InteractiveNote[] Places = [.. from line in Enumerable.Range(0, NeckPlan.Strings) from fret in Enumerable.Range(0, Frets) select InteractiveNote.At(line, fret)];

    public static void Print(SoundFont font)
    {
        Console.WriteLine($"{"",-10}{"hears",-14}{"answered",10}{"median",10}{"longest",10}{"ringing",10}   taken for it: next string, next fret, other strings");
        foreach (var (name, program) in Guitars)
            foreach (var isSingle in new[] { true, false })
                Print(name, new SampledGuitar(font, program), isSingle);
    }

    private static void Print(string name, SampledGuitar guitar, bool isSingle)
    {
        var heard = Places.Select(place => place.pitchNumber).Distinct().AsParallel()
            .ToDictionary(pitch => pitch, pitch => Answers(Record(guitar, pitch), isSingle));
        // The string of the last page rings on.
        var late = Places.AsParallel().Select(place => Answers(Record(guitar, place.pitchNumber, before: place.stringNumber == 0 ? 59 : 64), isSingle).GetValueOrDefault(place.pitchNumber, double.NaN)).ToArray();
        var delays = Places.Select(place => heard[place.pitchNumber].GetValueOrDefault(place.pitchNumber, double.NaN)).Where(double.IsFinite).Order().ToArray();
        var wrong = (from due in Places
                     from played in Places
                     where due.pitchNumber != played.pitchNumber
                     let isNextString = due.fret == played.fret && Math.Abs(due.stringNumber - played.stringNumber) == 1
                     let isNextFret = due.stringNumber == played.stringNumber && Math.Abs(due.fret - played.fret) == 1
                     let isOtherString = due.fret == played.fret && !isNextString
                     where isNextString || isNextFret || isOtherString
                     group heard[played.pitchNumber].ContainsKey(due.pitchNumber) by isNextString ? 0 : isNextFret ? 1 : 2 into kind
                     orderby kind.Key
                     select $"{100.0 * kind.Count(taken => taken) / kind.Count():0.#} %").ToArray();
        Console.WriteLine($"{name,-10}{(isSingle ? "single notes" : "all notes"),-14}{100.0 * delays.Length / Places.Length,8:0.#} %{1000 * delays[delays.Length / 2],7:0} ms{1000 * delays[^1],7:0} ms{100.0 * late.Count(double.IsFinite) / late.Length,8:0.#} %   {string.Join(", ", wrong)}");
    }

    private static AudioClip Record(SampledGuitar guitar, int pitch, int before = 0)
    {
        lock (guitar) return guitar.Record(before == 0 ? [new Stroke(Struck, pitch)] : [new Stroke(.1, before), new Stroke(Struck, pitch)]);
    }

    /// <summary>For every note that may be due, after how many seconds its page would have been passed.</summary>
    private static Dictionary<int, double> Answers(AudioClip recording, bool isSingle)
    {
        var pages = Places.DistinctBy(place => place.pitchNumber).ToDictionary(place => place.pitchNumber, place => new StepWalk(new StepSheet([new PlayStep([place])])));
        var answers = new Dictionary<int, double>();
        Hearing.Play(recording.ToMono(AudioController.sampleRate), (now, heard) =>
        {
            foreach (var (pitch, page) in pages)
                if (page.Hear(heard, now)) answers[pitch] = now - Struck;
        }, isSingle);
        return answers;
    }
}
