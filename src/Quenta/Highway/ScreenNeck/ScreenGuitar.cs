using System.Globalization;
using System.Numerics;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>The on-screen guitar, which has no highway: each note is a disc at its place, with a ring that closes until it is due.</summary>
public sealed class ScreenGuitar : InstrumentArea
{
    /// <summary>The share of the screen for the neck and its fret numbers.</summary>
    private const float NeckShare = 544 / 720f;

    /// <summary>How many seconds before a note it appears, and the hand moves to make room for it.</summary>
    private const float SeenAhead = 1;
    private const float HandAhead = 1.5f;

    /// <summary>The distance between the strings and the word in the beam of light.</summary>
    private const float WordAboveNeck = 56;

    private static readonly string[] Frets = [.. Enumerable.Range(0, NeckArt.LastFret + 1).Select(fret => fret.ToString(CultureInfo.InvariantCulture))];

    private readonly ScreenNeck _neck;
    private readonly View _hand;
    private readonly Overlay _overlay = new();
    private readonly SKPaint _thread = new();
    private NightStage _night = new(Look.Success);
    private Sprite? _sky;
    private Sprite? _beam;
    private (SKSize, bool) _paintedFor;
    private float _heardUntil;

    public ScreenGuitar(HighwayState state) : base(state)
    {
        Children =
        [
            _neck = new ScreenNeck
            {
                Anchor = new Anchor(0, 1 - NeckShare, 1, 1), Tint = DrawBelowStrings, Struck = (line, fret) => Touched?.Invoke(Technical.OpenStrings[line] + fret),
            },
            _hand = new Row
            {
                Anchor = new Anchor(0, 1 - NeckShare, NeckArt.Columns / (NeckArt.Columns + 1f), 1 - NeckShare), Pivot = new(0, 1), Y = -Look.SpaceNear, Margin = new Edges(Look.SpaceEdge, 0),
                Active = false,
                Children =
                [
                    new IconButton(Icon.CaretLeft) { Name = "Lower frets", Rest = 0, Shortcut = Key.Left, Clicked = () => _neck!.MoveHand(_neck.Hand - 1) },
                    new View { Grow = 1 },
                    new IconButton(Icon.CaretRight) { Name = "Higher frets", Rest = 0, Shortcut = Key.Right, Clicked = () => _neck!.MoveHand(_neck.Hand + 1) },
                ],
            },
        ];
    }

    public override float Top => SightHeight * (NeckShare - .5f) - NeckArt.Head / Unit;

    public override float NoteHeight => 1;

    public override float? WayPlace => 0;

    public override bool TakesTouches { set => _neck.IsPlayable = value; }

    public override float YOfLine(int line) => 0;

    public override float YOfNote(Note note) => 0;

    public override void Prepare(IReadOnlyList<NoteObject> notes, IReadOnlyList<NoteObject> piece)
    {
        _neck.MoveHand(HandPosition.For(piece), instant: true);
        // Without a piece, the player can move the hand.
        _hand.Active = notes.Count == 0;
    }

    protected override bool OnWheel(Vector2 distance)
    {
        if (!_hand.Active) return false;
        _neck.MoveHand(_neck.Hand + Math.Sign(distance.X + distance.Y));
        return true;
    }

    protected override void OnStep()
    {
        _neck.Marks.Clear();
        var notes = State.Notes.InSight;
        // Draw the next note on top.
        for (var i = notes.Length - 1; i >= 0; i--) Mark(notes[i]);
        MakeRoom(notes);
        // A player who plays by ear must find the notes without help.
        if (State.IsListening && !State.HidesNotes) ShowWhatIsHeard(notes);
        _heardUntil = State.Line.VisibleCenter;
    }

    protected override void Draw(in WorldPen pen)
    {
        var foot = pen.Y(Top);
        var look = (pen.Size, State.Setup.Mode == PlayMode.Play);
        if (_paintedFor != look) PaintStill(pen, foot / pen.Scale);
        _paintedFor = look;
        _sky!.Draw(pen, 0, 0);
        if (!State.Setup.IsInstantPause) _night.DrawCharge(pen, foot, State);
        // The neck paints the part below its strings.
        _night.DrawFail(pen, MathF.Round(pen.Size.Height * (1 - NeckShare)), State);
        var strum = pen.Size.Width * (NeckArt.Columns + .5f) / (NeckArt.Columns + 1);
        _beam!.Draw(pen, strum, 0);
        _overlay.DrawJudgment(pen, strum, foot - WordAboveNeck * pen.Scale, State);
    }

    protected override void OnDestroy()
    {
        _sky?.Dispose();
        _beam?.Dispose();
        _night.Dispose();
        _overlay.Dispose();
        _thread.Dispose();
    }

    private void PaintStill(in WorldPen pen, float foot)
    {
        _sky?.Dispose();
        _beam?.Dispose();
        _night.Dispose();
        _night = new NightStage(State.Setup.Mode == PlayMode.Play ? Look.Success : Look.WayDrills);
        var width = pen.Size.Width / pen.Scale;
        _sky = new Sprite(new SKRect(0, 0, width, foot), canvas => NightStage.PaintSky(canvas, width, foot, hasGlow: true)) { IsOpaque = true };
        _beam = new Sprite(new SKRect(-90, 0, 90, foot), canvas => NightStage.PaintBeam(canvas, foot, width / (NeckArt.Columns + 1), isPassed: false));
    }

    private void DrawBelowStrings(in WorldPen pen)
    {
        _night.DrawFail(pen, pen.Size.Height, State);
        DrawOnsets(pen);
        DrawMiss(pen);
    }

    /// <summary>Colors the strumming area, which is this instrument's play line. Its blue light is painted on top.</summary>
    private void DrawMiss(in WorldPen pen)
    {
        if (State.SinceHiddenMiss <= 0) return;
        _thread.Color = Look.TimingMiss.WithAlpha((byte)(255 * State.SinceHiddenMiss));
        pen.Canvas.DrawRect(pen.Size.Width * NeckArt.Columns / (NeckArt.Columns + 1), pen.Size.Height * NeckArt.HeadShare, pen.Size.Width, pen.Size.Height, _thread);
    }

    /// <summary>While notes are hidden, threads of light move to the strumming area, and arrive when the notes are due.</summary>
    private void DrawOnsets(in WorldPen pen)
    {
        const float ahead = 2;
        var light = State.HidesNotes ? 1 : 1 - State.NoteAlpha;
        if (light <= 0) return;
        var end = pen.Size.Width * (NeckArt.Columns + .5f) / (NeckArt.Columns + 1);
        foreach (var onset in State.Onsets.InSight)
        {
            var wait = (onset.startPosition - State.Line.VisibleCenter) / State.Line.Speed / ahead;
            if (wait is < 0 or > 1) continue;
            _thread.Color = Look.LightCold.WithAlpha((byte)(230 * light * (1 - wait)));
            pen.Canvas.DrawRect(MathF.Round(end * (1 - wait)) - pen.Scale, pen.Size.Height * NeckArt.HeadShare, 2 * pen.Scale, pen.Size.Height, _thread);
        }
    }

    private void Mark(NoteView view)
    {
        var note = view.noteObject;
        var now = FrameTime.Now;
        var light = State.HidesNotes ? 0 : State.NoteAlpha;
        var mark = new NeckMark(note.stringNumber, note.fretNumber, LabelOf(note));
        if (view.state == NoteView.NoteState.Miss)
        {
            var since = (float)(now - view.MissedAt);
            if (since < Look.TimeScene) _neck.Marks.Insert(0, mark with { Tone = Look.TimingMiss, Fall = Ease.SmoothStep(Math.Min(1, since / Look.TimeQuick)), Alpha = FadeOf(since) });
        }
        else if (now >= view.ShowsHitAt)
        {
            var since = (float)(now - view.ShowsHitAt);
            if (since < Look.TimeScene) _neck.Marks.Add(mark with { Tone = VadColorUtility.GetTimingColor(State.ShownTiming(view)), Shine = Math.Max(.01f, since / Look.TimeScene), Alpha = FadeOf(since) });
        }
        else if (light > 0 && note.isPlayable)
        {
            var wait = (note.startPosition - State.Line.VisibleCenter) / State.Line.Speed;
            // If the player needs help, repeat the closing ring.
            if (view.isBroughtToFront) wait = 1 - (float)(now % 1);
            if (wait < SeenAhead && wait > -SeenAhead) _neck.Marks.Add(mark with { Wait = Math.Max(0, wait / SeenAhead), Alpha = light });
        }
    }

    /// <summary>The note stays for a moment, and then fades.</summary>
    private static float FadeOf(float since) => Math.Clamp((Look.TimeScene - since) / Look.TimeMove, 0, 1);

    /// <summary>Shows the fret, because finger numbers mean nothing to a mouse.</summary>
    private static string LabelOf(NoteObject note) => Frets[Math.Clamp(note.fretNumber, 0, NeckArt.LastFret)];

    /// <summary>Moves the hand if a coming note is out of sight, as soon as no earlier note needs the old position.</summary>
    private void MakeRoom(ReadOnlySpan<NoteView> notes)
    {
        var end = State.Line.VisibleCenter + HandAhead * State.Line.Speed;
        var next = 0;
        while (next < notes.Length && notes[next].state != NoteView.NoteState.Normal) next++;
        for (var i = next; i < notes.Length && notes[i].startPosition < end; i++)
        {
            if (_neck.Shows(notes[i].noteObject.fretNumber)) continue;
            _neck.MoveHand(HandPosition.Next(_neck.Hand, notes[next..]));
            return;
        }
    }

    private void ShowWhatIsHeard(ReadOnlySpan<NoteView> notes)
    {
        var now = State.Line.VisibleCenter;
        foreach (var note in notes)
            if (note.startPosition > _heardUntil && note.startPosition <= now)
                _neck.Show(note.noteObject.stringNumber, note.noteObject.fretNumber, note.noteObject.size.X / State.Line.Speed);
    }
}
