using MeltySynth;
using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>Measures how often a drill that waits for the player shows a wrong note: after right ones, and after wrong ones.</summary>
internal static class DrillSurvey
{
    /// <summary>About as many drills of each part are played.</summary>
    private const int Most = 60;

    private const double LeadIn = .5;

    /// <summary>A beginner plays up to this much slower than written.</summary>
    private const double Slowest = 2;

    /// <summary>A beginner sometimes looks for the next note this many seconds longer, while the strings ring.</summary>
    private const double LongestPause = 4;
    private const double Ring = 8;

    // How long a key is held, relative to the written length.
    private const double Shortest = .7;
    private const double Longest = 1.3;

    /// <summary>Seconds from a wrong note to the right one.</summary>
    private const double Corrects = 1;

    /// <summary>A note that hasn't counted after this many seconds isn't waited for.</summary>
    private const double Latest = .6;

    /// <summary>How far before and after the line notes are in sight.</summary>
    private const float Sight = 10;

    private const double Step = (double)AudioController.StepLength / AudioController.sampleRate;

    /// <summary>Every fourth stroke is a wrong one first, this many half steps beside the right notes.</summary>
    private const int Every = 4;
    private static readonly int[] Slips = [1, -2, 2, -1, 4, -3, 5, -5];

    private static readonly string[] Parts = ["guitar", "piano", "hands"];

    /// <param name="fonts">Sound fonts. Each one plays every drill.</param>
    /// <param name="talks">Recordings of people who talk while the drill waits.</param>
    /// <param name="parts">The names of the parts to measure; empty for all.</param>
    public static void Print(SoundFont[] fonts, AudioClip[] talks, string[] parts)
    {
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        Console.WriteLine($"{"",-42}{"right",8}{"counted",10}{"shown",10}{"wrong",12}{"counted",10}{"shown",10}");
        var voices = talks.Select(talk => talk.ToMono(AudioController.sampleRate)).ToArray();
        foreach (var part in Parts.Where(part => parts.Length == 0 || parts.Contains(part)))
        {
            var areHands = part == "hands";
            var all = areHands ? Exercises() : Lessons(isPiano: part == "piano");
            var drills = all.Where((_, i) => i % Math.Max(1, all.Length / Most) == 0).ToArray();
            var takes = from font in fonts
                        from program in part == "guitar" ? new[] { 24, 25, 26 } : [0, 1, 2]
                        from drill in drills
                        select (font, program, drill);
            var tallies = takes.Index().AsParallel().Select(each =>
            {
                var (font, program, drill) = each.Item;
                return (Instrument: $"{part}: {font.Info.BankName}, {program}", Tally: Play(drill, new Musician(font, program, hasPedal: each.Index % 4 == 3, louder: areHands ? 10 * (each.Index % 5 - 2) : null, longestRing: Ring), areHands, each.Index));
            }).ToArray();
            foreach (var group in tallies.GroupBy(each => each.Instrument)) Print("  " + group.Key, group.Select(each => each.Tally));
            Print($"{part}: {drills.Length} drills", tallies.Select(each => each.Tally));
            if (voices.Length == 0) continue;
            var shown = voices.Index().AsParallel().Sum(voice => Overhear(drills[voice.Index % drills.Length], voice.Item, areHands, voice.Index));
            Console.WriteLine($"  somebody talks: {shown} wrong notes shown in {voices.Sum(voice => voice.Length) / 60.0 / AudioController.sampleRate:0.0} minutes");
        }
    }

    /// <summary>The drills of lessons that listen for single notes.</summary>
    private static MusicSheet[] Lessons(bool isPiano) =>
    [
        .. CourseData.Lessons.Values.SelectMany(lesson => lesson.ToLearn("").slides!)
            .Concat(CourseData.Course(isPiano ? "piano" : "real-guitar").Where(row => row.Kind == "drill-lesson").SelectMany(row => LessonSlides.Drills(APIClient.MelodyId(row.Song), row.Drills)))
            .OfType<LearnSlideGame>().Where(slide => slide is { tunerDetectionAlgo: true, autoComplete: false, subFrets: 0 })
            .Select(slide => slide.annotationId).Distinct().Select(id => APIClientSingleton.Instance.FindAnnotationById(id)?.Inline).OfType<MusicSheet>()
            .Where(drill => drill.Instrument.Contains("piano") == isPiano),
    ];

    /// <summary>The drills of exercises in which both hands play together.</summary>
    private static MusicSheet[] Exercises() =>
    [
        .. CourseData.Course("piano").Where(row => row.Kind == "exercise").Select(row => APIClientSingleton.Instance.FindAnnotationById(APIClient.MelodyId(row.Song))).OfType<Annotation>().Distinct()
            .SelectMany(exercise => exercise.Drills).Where(id => !APIClientSingleton.Instance.hasRhythmTrack(id))
            .Select(id => APIClientSingleton.Instance.FindAnnotationById(id)?.Inline).OfType<MusicSheet>().Where(drill => Strokes(drill).Any(AreTogether)),
    ];

    private static NoteObject[][] Strokes(MusicSheet drill) => [.. Referee.NotesOf(drill).GroupBy(note => note.startPosition).Select(stroke => stroke.ToArray())];

    private static bool AreTogether(NoteObject[] stroke) => stroke.Any(note => note.handNumber != stroke[0].handNumber);

    private static Tally Play(MusicSheet drill, Musician musician, bool areHands, int seed)
    {
        var tally = new Tally();
        foreach (var slips in new[] { false, true })
        {
            var random = new Random(seed);
            var plan = Plan(Strokes(drill), slips, random);
            var seconds = plan[^1].At + 1;
            var recording = musician.Play([.. plan.Select(stroke => stroke.Played)], 0, seconds, random).Recording;
            Judge(drill, plan, Hearing.Windows(Room.All[seed % Room.All.Length].Record(recording.ToMono(AudioController.sampleRate), seed), hearsSingleNotes: !areHands), areHands, tally);
        }
        return tally;
    }

    /// <summary>What a beginner plays, and when.</summary>
    /// <param name="due">The notes of the drill.</param>
    /// <param name="slips">In some strokes, one hand is wrong at first.</param>
    private static List<Stroke> Plan(NoteObject[][] due, bool slips, Random random)
    {
        var plan = new List<Stroke>();
        var pace = 1 + (Slowest - 1) * random.NextDouble();
        var length = pace * (Shortest + (Longest - Shortest) * random.NextDouble());
        var at = LeadIn;
        foreach (var (i, stroke) in due.Index())
        {
            if (slips && i % Every == Every - 1)
            {
                var steps = Slips[random.Next(Slips.Length)];
                var hand = stroke[random.Next(stroke.Length)].handNumber;
                plan.Add(new Stroke(at, i, IsWrong: true, [.. stroke.Select(note => Played(note, at, length, note.handNumber == hand ? steps : 0))]));
                at += Corrects;
            }
            plan.Add(new Stroke(at, i, IsWrong: false, [.. stroke.Select(note => Played(note, at, length, 0))]));
            if (random.Next(Every) == 0) at += LongestPause * random.NextDouble();
            if (i < due.Length - 1) at += pace * (due[i + 1][0].startPosition - stroke[0].startPosition) / Referee.UnitsPerSecond;
        }
        return plan;
    }

    private static NoteObject Played(NoteObject note, double at, double length, int steps) => new()
    {
        position = new((float)at * Referee.UnitsPerSecond, 0),
        size = new((float)length * note.size.X, 0),
        stringNumber = note.stringNumber,
        handNumber = note.handNumber,
        noteIndex = note.noteIndex,
        pitchNumber = note.pitchNumber + steps,
    };

    /// <summary>The drill in front of the player, at its first note.</summary>
    private static (HighwayState State, NoteView[][] Strokes) Lay(MusicSheet drill, bool areHands)
    {
        var state = new HighwayState();
        state.RunState.Setup = new RunSetup
        {
            Instrument = new PlayerInstrument(drill.Instrument.Contains("piano") ? Foundation.Instrument.Piano : Foundation.Instrument.Guitar),
            Mode = PlayMode.Drill,
            IsInstantPause = !areHands,
            HearsSingleNotes = !areHands,
        };
        var strokes = Strokes(drill).Select(stroke => stroke.Select(note => new NoteView(note)).ToArray()).ToArray();
        state.Notes.Fill(strokes.SelectMany(stroke => stroke));
        state.Line.Speed = Referee.UnitsPerSecond;
        state.Line.Camera = strokes[0][0].startPosition - PlayLine.Width / 2;
        return (state, strokes);
    }

    /// <summary>How many wrong notes a drill shows while it waits for one of its notes, and somebody only talks.</summary>
    private static int Overhear(MusicSheet drill, float[] voice, bool areHands, int seed)
    {
        var shown = 0;
        var windows = Hearing.Windows(Room.All[seed % Room.All.Length].Record(voice, seed), hearsSingleNotes: !areHands);
        Referee.Alone(headless =>
        {
            var (state, strokes) = Lay(drill, areHands);
            var due = strokes[seed % strokes.Length];
            state.Line.Camera = due[0].startPosition - PlayLine.Width / 2;
            state.LookAt(state.Line.Camera - Sight, state.Line.Camera + Sight);
            state.RunState.isMoving = false;
            var last = double.NegativeInfinity;
            var judge = new NoteJudge(state) { OnWrongNote = _ => (shown, last) = (FrameTime.Now > last + Corrects ? shown + 1 : shown, FrameTime.Now) };
            foreach (var heard in windows)
            {
                judge.Hear(heard);
                foreach (var note in due) note.Reset();
                headless.Step(Step);
            }
        });
        return shown;
    }

    private static void Judge(MusicSheet drill, List<Stroke> plan, List<DetectionOutput> windows, bool areHands, Tally tally) => Referee.Alone(headless =>
    {
        var (state, strokes) = Lay(drill, areHands);
        var now = plan[0];
        var (isShown, isPassed) = (false, false);
        var judge = new NoteJudge(state) { Speed = Referee.UnitsPerSecond, OnWrongNote = pitch => isShown |= !now.IsWrong || now.Played.Any(note => note.pitchNumber == pitch) };
        judge.Reset();
        for (var i = 0; i < windows.Count; i++)
        {
            var time = Hearing.EndOfWindow(i);
            if (plan.LastOrDefault(stroke => stroke.At < time) is { } stroke && stroke != now)
            {
                End();
                (now, isShown) = (stroke, false);
            }
            // The line moves on to the next note, and waits there.
            var due = Array.Find(strokes, stroke => stroke.Any(IsDue))?[0].startPosition ?? float.PositiveInfinity;
            var goal = Math.Min(due - PlayLine.Width / 2, state.Line.Camera + (float)Step * Referee.UnitsPerSecond);
            state.RunState.isMoving = goal > state.Line.Camera;
            state.Line.Camera = Math.Max(goal, state.Line.Camera);
            state.LookAt(state.Line.Camera - Sight, state.Line.Camera + Sight);
            // After a wrong note that has counted, the highway expects the next one, so it must not hear the right one.
            if (!isPassed) judge.Hear(windows[i]);
            headless.Step(Step);
            judge.Step(canMiss: false);
            if (!now.IsWrong && time > now.At + Latest) PassOver();
        }
        End();

        void End()
        {
            if (now.IsWrong)
            {
                tally.Wrong++;
                tally.WrongShown += isShown ? 1 : 0;
                isPassed = !strokes[now.Due].Any(IsDue);
                tally.WrongCounted += isPassed ? 1 : 0;
                return;
            }
            PassOver();
            isPassed = false;
            if (plan.Exists(stroke => stroke.IsWrong)) return;
            tally.Right++;
            tally.RightShown += isShown ? 1 : 0;
        }

        void PassOver()
        {
            var unheard = strokes[now.Due].Where(IsDue).ToArray();
            if (!plan.Exists(stroke => stroke.IsWrong)) tally.Unheard += unheard.Length > 0 ? 1 : 0;
            foreach (var note in unheard) note.StartedPlaying(NotePlayedTiming.Great, FrameTime.Now, wasLate: false, isFirstNote: false);
        }
    });

    private static bool IsDue(NoteView note) => note.state == NoteView.NoteState.Normal;

    private static void Print(string name, IEnumerable<Tally> tallies)
    {
        var all = tallies.ToArray();
        int right = all.Sum(tally => tally.Right), wrong = all.Sum(tally => tally.Wrong);
        Console.WriteLine($"{(name.Length > 40 ? name[..40] : name),-42}{right,8}{Percent(right - all.Sum(tally => tally.Unheard), right),10}{Percent(all.Sum(tally => tally.RightShown), right),10}"
            + $"{wrong,12}{Percent(all.Sum(tally => tally.WrongCounted), wrong),10}{Percent(all.Sum(tally => tally.WrongShown), wrong),10}");

        static string Percent(int count, int of) => of == 0 ? "-" : $"{100.0 * count / of:0.0} %";
    }

    /// <param name="At">The second when it is played.</param>
    /// <param name="Due">The number of the stroke that the drill waits for.</param>
    private sealed record Stroke(double At, int Due, bool IsWrong, NoteObject[] Played);

    private sealed class Tally
    {
        public int Right { get; set; }

        public int Unheard { get; set; }

        public int RightShown { get; set; }

        public int Wrong { get; set; }

        public int WrongCounted { get; set; }

        public int WrongShown { get; set; }
    }
}
