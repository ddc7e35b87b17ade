using System.Numerics;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Game;

/// <summary>Ten fingers that tap on the instrument on the screen, each for a moment.</summary>
internal sealed class ScreenFingers
{
    private const double TapTime = .1;

    private readonly List<(int Finger, double Until)> _down = [];
    private int _next;

    public void Press(Stage stage, IEnumerable<NoteObject> notes)
    {
        foreach (var note in notes)
        {
            var place = stage.Find<Keyboard>() is { } keys ? OnKeys(keys, note.pitchNumber) : OnNeck(stage.Find<ScreenNeck>()!, note);
            stage.Input.Down(place, ++_next);
            _down.Add((_next, FrameTime.Now + TapTime));
        }
    }

    public void Lift(Stage stage)
    {
        foreach (var (finger, until) in _down.ToArray())
        {
            if (FrameTime.Now < until) continue;
            stage.Input.Up(default, finger);
            _down.Remove((finger, until));
        }
    }

    private static Vector2 OnKeys(Keyboard keys, int pitch)
    {
        var area = keys.AreaOf(pitch);
        return keys.ToStage(new Vector2(area.MidX, area.Bottom - 10));
    }

    private static Vector2 OnNeck(ScreenNeck neck, NoteObject note)
    {
        var row = (neck.Size.Height - 40) / 6;
        var column = note.fretNumber == 0 ? 7 : note.fretNumber - neck.Hand - 1;
        return neck.ToStage(new Vector2((column + .5f) * neck.Size.Width / 8, 40 + (note.stringNumber + .5f) * row));
    }
}
