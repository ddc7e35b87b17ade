/*
 * Simulates touches and a mouse on the on-screen instrument. Press puts a new finger on the place
 * of each note, while Click moves a single mouse towards the next note and presses when it is due.
 * Both enter what is down in _down with a time, and Lift has to be called regularly to release it.
 * OnKeys and OnNeck turn notes into places on the stage.
 */
using System.Numerics;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Game;

/// <summary>Ten fingers that tap on the on-screen instrument, each for a moment.</summary>
internal sealed class ScreenFingers
{
    private const double TapTime = .1;

    private readonly List<(int Finger, double Until)> _down = [];
    private int _next;
    private Vector2 _mouse = new(640, 400);
    private NoteObject? _clicked;

    public void Press(Stage stage, IEnumerable<NoteObject> notes)
    {
        foreach (var note in notes)
        {
            var place = stage.Find<Keyboard>() is { } keys ? OnKeys(keys, note.pitchNumber) : OnNeck(stage.Find<ScreenNeck>()!, note);
            // Each tap gets a new number, so that one that is still down is never mistaken for the
            // next.
            stage.Input.Down(place, ++_next);
            _down.Add((_next, FrameTime.Now + TapTime));
        }
    }

    public void Lift(Stage stage)
    {
        // Goes through a copy, as entries are removed on the way.
        foreach (var (finger, until) in _down.ToArray())
        {
            if (FrameTime.Now < until) continue;
            stage.Input.Up(default, finger);
            _down.Remove((finger, until));
        }
    }

    /// <summary>A single mouse that moves at the speed of a practiced hand. It clicks on the next note when that is due.</summary>
    public void Click(Stage stage, NotesController notes)
    {
        const float speed = 1500;
        const float reach = 25;
        var input = stage.Input;
        // With the button still down, the mouse neither moves nor clicks.
        if (_down.Count > 0) return;
        // A note that was just clicked may still be in its normal state, and must not be chosen
        // again.
        var next = notes.State.Notes.InSight.ToArray().Where(note => note.noteObject != _clicked && note.state == NoteView.NoteState.Normal).MinBy(note => note.startPosition)?.noteObject;
        if (next is null) return;
        var way = OnNeck(stage.Find<ScreenNeck>()!, next) - _mouse;
        var step = Math.Min(way.Length(), speed * FrameTime.Delta);
        // Without a distance, there is no direction, and Normalize would return NaN.
        if (step > 0) _mouse += Vector2.Normalize(way) * step;
        input.Move(_mouse);
        if (way.Length() > reach || notes.State.Line.VisibleCenter < next.startPosition) return;
        input.Down(_mouse);
        _clicked = next;
        _down.Add((StageInput.Mouse, FrameTime.Now + TapTime));
    }

    private static Vector2 OnKeys(Keyboard keys, int pitch)
    {
        var area = keys.AreaOf(pitch);
        return keys.ToStage(new Vector2(area.MidX, area.Bottom - 10));
    }

    private static Vector2 OnNeck(ScreenNeck neck, NoteObject note)
    {
        var row = (neck.Size.Height - 40) / 6;
        // An open string is struck in the last of the eight columns. With the hand at 0, fret 1 is
        // in column 0 and fret 7 in column 6.
        var column = note.fretNumber == 0 ? 7 : note.fretNumber - neck.Hand - 1;
        return neck.ToStage(new Vector2((column + .5f) * neck.Size.Width / 8, 40 + (note.stringNumber + .5f) * row));
    }
}
