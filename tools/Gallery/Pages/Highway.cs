using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

public static class Highway
{
    private const float Beat = 2;
    private const double Now = 17.2;

    public static View Played() => new PlayedTune("song.2005.annotation.0");

    /// <summary>A moment of a song, with everything that a note can look like while it is played.</summary>
    public static View Moment()
    {
        GameInfo.hideFingers = false;
        GameInfo.globalNoteAlpha = 1;
        var state = new HighwayState { Charge = .67f, Fail = .33f, BallAlpha = 1 };
        state.Line.Offset = -9 + 209 / World.Unit - PlayLine.Width / 2;
        var neck = new GuitarNeck(state);

        (double At, int String, int Fret, string Finger, double Beats)[] notes =
        [
            (16, 1, 0, "", 1), (16, 2, 1, "1", 1), (16, 3, 0, "", .5), (16, 4, 2, "2", 1), (16, 5, 3, "3", 1),
            (16.5, 3, 0, "", .5), (17, 1, 0, "", 1),
            (17.5, 3, 0, "", .5), (18, 1, 1, "1", 1), (18, 4, 3, "3", 1), (18.5, 3, 2, "2", .5), (19, 1, 3, "4", 1), (19.5, 2, 1, "1", .5),
            (20, 1, 3, "4", 1), (20, 2, 0, "", 1), (20, 3, 0, "", 1), (20, 4, 0, "", 1), (20, 5, 2, "1", 1), (20, 6, 3, "2", 1),
            (21, 1, 1, "1", 1), (21.5, 3, 0, "", .5), (22, 1, 0, "", 1), (22, 5, 3, "3", 1), (22.5, 4, 2, "2", .5), (23, 2, 3, "4", 1), (23.5, 3, 0, "", .5),
            (24, 2, 1, "1", 1), (24, 3, 2, "3", 1), (24, 4, 2, "2", 1), (24, 5, 0, "", 1),
        ];
        state.Notes.Fill(notes.Select(note =>
        {
            var view = new NoteView(new NoteObject
            {
                position = new(X(note.At), neck.YOfLine(note.String - 1)), size = new((float)note.Beats * Beat, 1),
                stringNumber = note.String - 1, fretNumber = note.Fret, finger = note.Finger,
            });
            if (note.At == 16.5) view.DidMiss(animate: false);
            else if (note.At <= Now) view.StartedPlaying(0, NotePlayedTiming.Great, note.At == 17 ? 1.84 : 0, wasLate: false, isFirstNote: false);
            return view;
        }));
        state.Beats.Fill(Enumerable.Range(15, 11).Select(beat => new BeatIndicatorObject(X(beat), Beat)
        {
            shade = NotesParser.GetBeatShade(beat % 4, 4), isFirstBeatInMeasure = beat % 4 == 0,
        }));
        state.Chords.Fill([new ChordObject("C", X(16)), new ChordObject("G", X(20)), new ChordObject("Am", X(24))]);
        state.Ball = new BallPath([X(17), X(17.435)], [neck.YOfLine(0), neck.YOfLine(2)]);
        state.LookAt(-20, 20);
        return neck;

        float X(double beat) => state.Line.VisibleCenter + (float)(beat - Now) * Beat;
    }
}
