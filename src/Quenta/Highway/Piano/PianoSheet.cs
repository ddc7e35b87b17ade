using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>Notes on staves that move to the play line, above a piano keyboard. Without a real piano, the player plays this keyboard.</summary>
public sealed class PianoSheet : InstrumentArea
{
    // In world units, like all lengths here. Keys are larger if the player touches them, or if they show what to play.
    private const float KeysHeight = 1.5f;
    private const float KeysHeightWaiting = 2;
    private const float KeysOnScreen = 1 / 2.4f;
    private const float LargestSpace = .5f;
    private const float LargestSpaceOnScreen = .4f;

    /// <summary>The progress line above the keys.</summary>
    private const float WayHeight = .08f;

    /// <summary>The distance from the sheet to the judgment.</summary>
    private const float WordAbove = 30;

    /// <summary>The distance of chord names below the crest, and the room that they need.</summary>
    private const float ChordDown = 26;
    private const float ChordRoom = 36;

    /// <summary>The lowest pitch that needs no bass staff.</summary>
    private const int LowestOfTreble = 59;

    // The line for a held pedal, at the foot of the sheet.
    private const float PedalHeight = 10;
    private const float PedalGap = 4;

    // As shares of the sheet's height.
    private const float BarMark = .18f;
    private const float BeatMark = .1f;

    /// <summary>Used for keys that are shown again in every frame.</summary>
    private const double OneFrame = .03;

    /// <summary>Seconds until a wrong note has faded.</summary>
    private const float PlayedTime = 2;

    private readonly Keyboard _keys;
    private readonly NightStage _night = new(Look.Success);
    private readonly Overlay _overlay = new();
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private StaffNotes? _notes;
    private int _played;
    private double _playedAt = double.NegativeInfinity;
    private bool _isPlayedAside;
    private SheetArt? _art;
    private (SKSize, float, StaffPlan, float) _paintedFor;
    private (int Lowest, int Highest, bool HasBass) _reach = (0, StaffPlan.TopLine, false);

    public PianoSheet(HighwayState state) : base(state)
    {
        Children = [_keys = new Keyboard { Pressed = pitch => Touched?.Invoke(pitch) }];
    }

    public override float Top => SightHeight / 2 - SheetArt.Crest / Unit;

    private float Bottom => -SightHeight / 2 + HeightOfKeys + WayHeight;

    public override float NoteHeight => Plan.Space;

    public override bool TakesTouches { set => _keys.IsPlayable = value && IsOnScreen; }

    public override float? WayPlace => HeightOfKeys / SightHeight;

    /// <summary>Always 0, because a staff has no strings. The heights of its notes are counted in steps.</summary>
    public override float YOfLine(int line) => 0;

    public override float YOfNote(Note note) => note.GetClefPosition(State.Spelling);

    private bool IsOnScreen => State.Setup.Instrument.IsOnScreen;

    private float HeightOfKeys => IsOnScreen ? SightHeight * KeysOnScreen : State.Setup.IsInstantPause ? KeysHeightWaiting : KeysHeight;

    /// <summary>The "Listen again" button would cover the moon, but leave its white edge in sight.</summary>
    private bool IsMoonCovered => State.Setup.Mode != PlayMode.Play && !State.IsListening && !State.IsPassed;

    private StaffPlan Plan => new(_reach.Lowest, _reach.Highest, Top - Bottom, Math.Min(IsOnScreen ? LargestSpaceOnScreen : LargestSpace, SheetArt.LargestSpace(PlaceOfLine) / Unit), State.Chords.All.IsEmpty ? 0 : ChordRoom / Unit, _reach.HasBass);

    public override void Prepare(IReadOnlyList<NoteObject> notes, IReadOnlyList<NoteObject> piece)
    {
        var all = piece.Union(notes).ToList();
        if (all.Count == 0) return;
        int lowest = all.Min(note => note.pitchNumber), highest = all.Max(note => note.pitchNumber);
        _reach = ((int)all.Min(note => note.position.Y), (int)all.Max(note => note.position.Y), lowest < LowestOfTreble);
        _keys.Keys = !IsOnScreen ? KeyRange.Real(lowest, highest)
            : KeyRange.OnScreen(lowest, highest, all.TrueForAll(note => note.handNumber != 1), all.TrueForAll(note => note.handNumber != 2));
        _keys.Spelling = State.Spelling;
        _keys.Lettered = all.Select(note => note.pitchNumber).ToHashSet();
        _keys.Lit = notes.Select(note => note.pitchNumber).ToHashSet();
        ForgetNotes();
        InvalidateLayout();
    }

    public override void ShowPlayed(int pitch, double seconds = 0)
    {
        _keys.Show(pitch, Math.Max(OneFrame, seconds));
        (_played, _playedAt) = (pitch, FrameTime.Now);
        // On the same line or next to it, it would cover the note to play.
        _isPlayedAside = Due() is { } due && due.noteObject.pitchNumber != pitch && Math.Abs(State.Spelling.ClefPositionOf(pitch) - due.noteObject.position.Y) <= 1;
    }

    protected override void LayoutChildren()
    {
        _keys.Anchor = new Anchor(0, 1 - HeightOfKeys / SightHeight, 1, 1);
        base.LayoutChildren();
    }

    /// <summary>
    /// Presses the keys of notes that sound. Lessons also press the keys that the highway waits for. When part of a chord has been played,
    /// only its missing keys are pressed, in lessons and exercises.
    /// </summary>
    protected override void OnStep()
    {
        var due = Due();
        var isBegun = false;
        foreach (var note in State.Notes.InSight) isBegun |= IsDue(note) && note.state == NoteView.NoteState.Playing;
        foreach (var note in State.Notes.InSight)
        {
            var since = FrameTime.Now - Math.Min(note.FlashedAt, IsOnScreen ? double.PositiveInfinity : note.ShowsHitAt);
            var sounds = since >= 0 && since < note.noteObject.size.X / State.Line.Speed;
            var isPressed = IsDue(note) && (isBegun || State.Setup.IsInstantPause) ? note.state == NoteView.NoteState.Normal : sounds;
            if (isPressed) _keys.Show(note.noteObject.pitchNumber, OneFrame);
        }

        bool IsDue(NoteView note) => due is not null && note.StartsWith(due);
    }

    /// <summary>The first note at the play line that the highway waits for; null if the player is to find it by ear.</summary>
    private NoteView? Due()
    {
        if (State.RunState.isShowingPrehear || (!State.Setup.IsInstantPause && (State.Setup.RunsOn || State.HidesNotes))) return null;
        foreach (var note in State.Notes.InSight)
        {
            if (note.startPosition >= State.Line.Position + PlayLine.Width) return null;
            if (note.state == NoteView.NoteState.Normal) return note;
        }
        return null;
    }

    protected override void Draw(in WorldPen pen)
    {
        var art = Art(pen);
        art.Backdrop.Draw(pen, 0, 0);
        if (!IsMoonCovered) art.Moon.Draw(pen, 0, 0);
        DrawFail(pen, art);
        DrawCharge(pen, art);
        DrawBeats(pen);
        _overlay.DrawAside(pen, SheetArt.Crest * pen.Scale, pen.Y(Bottom), State);
        art.Line.Draw(pen, State);
        _overlay.DrawSmallChords(pen, pen.Y(Top) + ChordDown * pen.Scale, State);

        foreach (var note in State.Notes.InSight) _notes!.DrawTail(pen, note, YOf(pen, note));
        for (var staff = 0; staff < art.Clefs.Length; staff++) art.Clefs[staff].Draw(pen, art.ClefX * pen.Scale, YOf(pen, SheetArt.ClefStep(staff)));
        DrawHeads(pen);
        DrawPlayed(pen);
        _overlay.DrawJudgment(pen, pen.X(State.Line.VisibleCenter), pen.Y(Top) - WordAbove * pen.Scale, State);
        _overlay.DrawBall(pen, Bottom + Plan.MiddleC, State, Plan.Space / 2);
        if (State.Darkness > 0) DrawDueNotes(pen);
    }

    protected override void OnDestroy()
    {
        _art?.Dispose();
        ForgetNotes();
        _night.Dispose();
        _overlay.Dispose();
        _paint.Dispose();
    }

    private SheetArt Art(in WorldPen pen)
    {
        var plan = Plan;
        var look = (pen.Size, Bottom, plan, PlaceOfLine);
        if (_paintedFor != look) ForgetNotes();
        _notes ??= new StaffNotes(State, plan.Space * Unit, PixelScale);
        if (_art is not null && _paintedFor == look) return _art;
        _paintedFor = look;
        _art?.Dispose();
        var foot = pen.Y(Bottom) / pen.Scale;
        _art = new SheetArt(pen.Size.Width / pen.Scale, foot, plan.In(Unit), PlaceOfLine);
        _art.Line.Prepare(pen.Scale);
        return _art;
    }

    private void ForgetNotes()
    {
        _notes?.Dispose();
        _notes = null;
    }

    /// <summary>
    /// The x position of the play line in design pixels, at the written tempo. At a slower tempo, the line is a little further left, but the
    /// clefs stay in place.
    /// </summary>
    private float PlaceOfLine
    {
        get
        {
            var delay = State.Setup.DetectionDelay * State.Line.Speed * 100 / State.RunState.actualGameSpeedPercentage;
            return MathF.Round((SightWidth / 2 + State.Line.Offset + PlayLine.Width / 2 + delay) * Unit);
        }
    }

    private float YOf(in WorldPen pen, float step) => pen.Y(Bottom + Plan.HeightOf(step));

    private float YOf(in WorldPen pen, NoteView note) => YOf(pen, note.noteObject.position.Y);

    /// <summary>Paints the head that a chord's stem points to last, on top of the others.</summary>
    private void DrawHeads(in WorldPen pen)
    {
        var notes = State.Notes.InSight;
        for (var i = notes.Length - 1; i >= 0; i--)
            if (!StaffNotes.IsRight(notes[i]))
                _notes!.DrawHead(pen, notes[i], YOf(pen, notes[i]), YOf(pen, 0));
        foreach (var note in notes)
            if (StaffNotes.IsRight(note))
                _notes!.DrawHead(pen, note, YOf(pen, note), YOf(pen, 0));
    }

    /// <summary>Shows the player's note as a disc on the play line.</summary>
    private void DrawPlayed(in WorldPen pen)
    {
        var light = 1 - (float)(FrameTime.Now - _playedAt) / PlayedTime;
        if (light <= 0) return;
        _paint.Color = VadColorUtility.GetNoteColor(_played, useBaseColor: false).WithAlpha((byte)(255 * light));
        var radius = Plan.Space / 2 * Unit * pen.Scale;
        pen.Canvas.DrawCircle(pen.X(State.Line.VisibleCenter) - (_isPlayedAside ? 2 * radius : 0), YOf(pen, State.Spelling.ClefPositionOf(_played)), radius, _paint);
    }

    /// <summary>Limits the warning of a run that is about to fail to the sky.</summary>
    private void DrawFail(in WorldPen pen, SheetArt art)
    {
        pen.Canvas.Save();
        pen.Canvas.Scale(pen.Scale);
        pen.Canvas.ClipPath(art.Sky, antialias: true);
        pen.Canvas.Scale(1 / pen.Scale);
        _night.DrawFail(pen, 110 * pen.Scale, State);
        pen.Canvas.Restore();
    }

    private void DrawCharge(in WorldPen pen, SheetArt art)
    {
        var share = State.IsPassed ? 1 : Math.Clamp(State.Charge, 0, 1);
        if (State.Setup.IsInstantPause || State.IsListening || share <= .01f) return;
        float foot = pen.Y(Bottom), crest = SheetArt.Crest * pen.Scale, top = foot - (foot - crest) * share;
        art.Charge.Draw(pen, 0, top, height: share);
        art.DrawLines(pen, _paint, pen.Size.Width / pen.Scale / 4);
        if (share < 1) art.ChargeCrest.Draw(pen, 0, top);
    }

    private void DrawBeats(in WorldPen pen)
    {
        float foot = pen.Y(Bottom), height = foot - pen.Y(Top);
        foreach (var onset in State.Onsets.InSight)
        {
            var x = pen.X(onset.startPosition);
            _paint.Color = SheetArt.InDusk(Look.SheetOnset, x / pen.Size.Width);
            var top = SheetArt.CrestAt(x / pen.Scale) * pen.Scale;
            pen.Canvas.DrawRect(x - pen.Scale, top, 2 * pen.Scale, foot - top, _paint);
        }
        foreach (var pedal in State.Pedals.InSight)
        {
            _paint.Color = Look.SheetPedal;
            pen.Canvas.DrawRect(pen.X(pedal.startPosition), foot - PedalHeight * pen.Scale, pen.X(pedal.endPosition) - pen.X(pedal.startPosition) - PedalGap * pen.Scale, PedalHeight * pen.Scale, _paint);
        }
        foreach (var beat in State.Beats.InSight)
        {
            var x = pen.X(beat.startPosition);
            // At the start of a pass, the mark reaches through the staff.
            var mark = beat.isFirstBeat && !State.Setup.IsInstantPause ? foot - YOf(pen, StaffPlan.TopLine) : height * (beat.isFirstBeatInMeasure ? BarMark : BeatMark);
            _paint.Color = beat == State.CrossedBeat ? Look.Blend(Look.String, Look.SheetLine, State.SinceCrossing) : SheetArt.InDusk(Look.SheetLine, x / pen.Size.Width);
            pen.Canvas.DrawRect(x - 1.5f * pen.Scale, foot - mark, 3 * pen.Scale, mark, _paint);
        }
        _paint.Color = Look.GroundDeep;
        pen.Canvas.DrawRect(0, foot, pen.Size.Width, pen.Size.Height - foot, _paint);
    }

    /// <summary>Darkens everything except the notes that the highway waits for.</summary>
    private void DrawDueNotes(in WorldPen pen)
    {
        var y = 0f;
        var count = 0;
        foreach (var note in State.Notes.InSight)
        {
            if (!note.isBroughtToFront) continue;
            y += YOf(pen, note);
            count++;
        }
        _overlay.DrawNight(pen, pen.X(State.Line.VisibleCenter), count == 0 ? null : y / count, State.Darkness);
        foreach (var note in State.Notes.InSight)
        {
            if (!note.isBroughtToFront) continue;
            _notes!.DrawTail(pen, note, YOf(pen, note));
            _notes!.DrawHead(pen, note, YOf(pen, note), YOf(pen, 0));
            _notes!.DrawRings(pen, note, YOf(pen, note), (float)(FrameTime.Now % 1));
        }
    }
}
