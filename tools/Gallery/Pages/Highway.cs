using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

public static class Highway
{
    private const float Beat = 2;

    public static View Played() => new PlayedTune("song.86.annotation.0");

    /// <summary>A moment in a song, with everything that a note can look like.</summary>
    public static View Moment() => Page(17.2, new HighwayState { Charge = .67f, Fail = .33f, BallAlpha = 1 },
        "16 1 0 0 1,16 2 1 1 1,16 3 0 0 .5,16 4 2 2 1,16 5 3 3 1,16.5 3 0 0 .5,17 1 0 0 1,17.5 3 0 0 .5,18 1 1 1 1,18 4 3 3 1,18.5 3 2 2 .5,19 1 3 4 1,"
        + "19.5 2 1 1 .5,20 1 3 4 1,20 2 0 0 1,20 3 0 0 1,20 4 0 0 1,20 5 2 1 1,20 6 3 2 1,21 1 1 1 1,21.5 3 0 0 .5,22 1 0 0 1,22 5 3 3 1,22.5 4 2 2 .5,"
        + "23 2 3 4 1,23.5 3 0 0 .5,24 2 1 1 1,24 3 2 3 1,24 4 2 2 1,24 5 0 0 1", "16 C,20 G,24 Am");

    /// <summary>Notes played early and late, and the same ones still to be played.</summary>
    public static View Timings() => Page(4.5, new HighwayState { Charge = .5f, Fail = .5f },
        "2 1 0 0 1 3,2 4 5 3 1 1,3 2 0 0 1 3,3 5 4 2 1 1,4 1 0 0 1 3,4 3 5 3 1 1,5 1 0 0 1,5 3 5 3 1,6 2 0 0 1,6 5 4 2 1,7 1 0 0 1,7 4 5 3 1", "");

    /// <summary>Listening to the piece first: sounding notes tilt, and stay dim after the line.</summary>
    public static View Listening() => Page(5.3, new HighwayState { Charge = .1f, Fail = .9f, IsListening = true, BallAlpha = 1 },
        "4 1 1 1 .5,4 4 2 2 1,5 1 0 0 1,6 2 3 3 2,6 6 3 3 1,7 4 0 0 1,8 2 0 0 1,9 3 0 0 1.5,9 6 3 3 1,10 4 0 0 1,10.5 3 2 2 .5,11 2 0 0 1,12 2 1 1 2,12 5 0 0 1", "6 G,12 Am");

    /// <summary>A piece played from memory, and passed: only hit notes are visible.</summary>
    public static View ByHeart() => Page(6.85, new HighwayState { Charge = 1, IsPassed = true, BallAlpha = 1 },
        "5 2 1 1 1,5 5 0 0 1,6 2 3 3 .5,6.7 1 0 0 .5,7.5 1 1 1 .5,8 2 3 3 1,8 6 3 3 1,9 2 0 0 1,10 3 0 0 1,10.5 3 2 2 .5,12 2 1 1 1", "5 Am,8 G,12 E");

    /// <summary>The notes wait for the player, and after a while they show what to do.</summary>
    public static View Waiting()
    {
        var state = new HighwayState { Darkness = 1 };
        var page = Page(14, state, "12 1 0 0 1,13 2 1 0 1,14 2 3 3 1,15 1 0 0 1,16 1 1 1 1,17 1 3 3 1,18 2 3 3 1,19 2 1 1 1,20 2 0 0 2,22 3 2 2 2", "");
        var due = state.Notes.All.ToArray().Where(note => note.noteObject.noteNumber == 14).ToList();
        due[0].isBroughtToFront = true;
        var help = new FretboardHelp { Area = page };
        help.Say(due, 1);
        return new View { Anchor = Anchor.Fill, Children = [page, help, new Starter(() => help.ShowAnimated(due))] };
    }

    /// <summary>All other marks on notes: fingers, strokes, mutes, accents, slurs, and a long strum.</summary>
    public static View Marks()
    {
        var state = new HighwayState();
        var page = Page(0, state, "0 1 3 2 1,1 1 2 1 1,1 4 2 2 1,2 3 0 0 1,2 5 3 3 .25,3 2 1 1 1,3 6 3 3 1,4 4 2 2 1,5 6 3 2 1,5 5 2 1 1,5 4 0 0 1,6.5 6 3 2 1,6.5 5 2 1 1,6.5 4 0 0 1", "1 C<sup>maj7</sup>,5 G");
        var notes = state.Notes.All.ToArray().Select(note => note.noteObject).ToList();
        notes[1].slurWidth = Beat;
        notes[2].mute = 1;
        notes[3].accent = 1;
        notes[4].rightHand = RightHand.Up;
        notes[5].rightHand = RightHand.p;
        notes[6].mute = 2;
        notes[7].isPlayable = false;
        (notes[8].rightHand, notes[8].strokeNotesCount) = (RightHand.Down, 3);
        (notes[13].rightHand, notes[13].strokeNotesCount) = (RightHand.Up, 3);
        return page;
    }

    /// <summary>Notes are strings of "beat string fret finger beats"; earlier ones have been heard, or played with the timing that may follow.</summary>
    private static GuitarNeck Page(double now, HighwayState state, string notes, string chords)
    {
        state.RunState.Setup = new RunSetup { IsInstantPause = state.Darkness > 0, IsByHeart = state.IsPassed };
        state.NoteAlpha = state.IsPassed ? 0 : 1;
        state.Line.Offset = -9 + 209 / World.Unit - PlayLine.Width / 2;
        var neck = new GuitarNeck(state);
        state.Notes.Fill(notes.Split(',').Select(note => note.Split(' ').Select(double.Parse).ToArray()).Select(note =>
        {
            var view = new NoteView(new NoteObject
            {
                position = new(X(note[0]), neck.YOfLine((int)note[1] - 1)), size = new((float)note[4] * Beat, 1),
                stringNumber = (int)note[1] - 1, fretNumber = (int)note[2], finger = note[3] == 0 ? "" : $"{note[3]}", noteNumber = (int)note[0],
            });
            // The picture is taken after two seconds.
            var seconds = 2 - (now - note[0]) * .8;
            if (note[0] == 16.5) view.DidMiss(animate: false);
            else if (state.IsListening && note[0] < now) view.Flash(seconds);
            else if (note[0] < now) view.StartedPlaying(note.Length > 5 ? (NotePlayedTiming)note[5] : NotePlayedTiming.Great, seconds, wasLate: false, isFirstNote: false);
            return view;
        }));
        state.Beats.Fill(Enumerable.Range((int)now - 2, 11).Select(beat => new BeatIndicatorObject(X(beat), Beat)
        {
            shade = NotesParser.GetBeatShade(beat % 4, 4), isFirstBeatInMeasure = beat % 4 == 0,
        }));
        state.Onsets.Fill(state.Notes.All.ToArray().Select(note => note.startPosition).Distinct().Select(x => new BeatIndicatorObject(x, 0)));
        if (chords != "") state.Chords.Fill(chords.Split(',').Select(chord => new ChordObject(chord.Split(' ')[1], X(double.Parse(chord.Split(' ')[0])))));
        state.Ball = new BallPath();
        state.Ball.Add(X(now - .2), neck.YOfLine(0));
        state.Ball.Add(X(now + .235), neck.YOfLine(2));
        state.LookAt(-20, 20);
        return neck;

        float X(double beat) => state.Line.VisibleCenter + (float)(beat - now) * Beat;
    }

    private sealed class Starter(Action start) : View
    {
        protected override void OnStart() => start();

        protected override void OnStep()
        {
        }
    }
}
