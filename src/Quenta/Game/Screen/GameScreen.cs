using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>What is seen while a piece is played: the highway, the row above it, and the piece in small below.</summary>
public sealed class GameScreen : View
{
    private readonly AudioSource _clicks;

    public GameScreen()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _clicks = Own(new AudioSource());
        Children =
        [
            Notes = new NotesController(),
            Curtain = new Curtain(),
            Charge = new GameModeView(Notes.State),
            Goal = new DayGoalLine(),
            Timeline = new GameTimeline(Notes),
            Bar = new GamePreahearSongOverlay(),
        ];
    }

    public NotesController Notes { get; }

    public Curtain Curtain { get; }

    public GameModeView Charge { get; }

    public DayGoalLine Goal { get; }

    public GameTimeline Timeline { get; }

    public GamePreahearSongOverlay Bar { get; }

    /// <summary>Second of the pass that is heard or played now.</summary>
    public int Second => (int)(Notes.GetPlace().Share * Notes.oneIterLength);

    /// <summary>Something was reached. With drums it is a stroke of theirs.</summary>
    public void Click() => _clicks.PlayOneShot((Notes.isMetronome ? Samples.ClosedHiHat : Samples.Metronome).Clip);
}
