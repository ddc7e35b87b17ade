using System.Numerics;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>
/// An on-screen guitar: seven frets, and an area to strum the strings on their right. A fret sounds as soon as it is pressed. With a
/// mouse, any letter key also presses the fret at the pointer, so that two fingers can alternate.
/// </summary>
public sealed class ScreenNeck : SpriteView
{
    /// <summary>The highest position of the hand: the number of frets that are out of sight on the left.</summary>
    public const int MostHand = 10;

    private const float Volume = .35f;
    private const float Fade = .17f;

    /// <summary>How long a struck string vibrates.</summary>
    private const double SwingTime = 1.2;

    /// <summary>Ignores touches right after a pause, because they aren't meant to play.</summary>
    private const double PauseAfterResume = .3;

    /// <summary>The share of the remaining distance that the hand moves in a sixtieth of a second.</summary>
    private const float HandSpeed = 1 / 6f;

    /// <summary>Computer keys count as fingers, with ids from here downward.</summary>
    private const int FirstKeyFinger = -100;
    private const double Ringing = 1;

    private readonly NeckTouch _touch = new();
    private readonly NoteVoices _voices = new();
    private readonly NoteVoices.Touch[] _sounds = new NoteVoices.Touch[NeckTouch.Lines];
    private readonly StringLook[] _strings = new StringLook[NeckTouch.Lines];
    private readonly List<int> _struck = [];
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private DetectionOutput _heard;
    private NeckArt? _art;
    private float _hand;
    private int _wantedHand;
    private double _playableSince;

    public ScreenNeck()
    {
        Overflow = 0;
        _touch.Struck = Strike;
        _touch.Damped = Damp;
    }

    /// <summary>Paints between the wood and the strings.</summary>
    public delegate void Ground(in WorldPen pen);

    /// <summary>The places to press. The owner of the neck can change them at any time.</summary>
    public List<NeckMark> Marks { get; } = [];

    public Ground? Tint { get; set; }

    /// <summary>Whether the player can play. False also stops all held notes.</summary>
    public bool IsPlayable
    {
        get;
        set
        {
            if (field == value) return;
            field = TakesPointer = value;
            _playableSince = FrameTime.Now;
            if (value) LoadSounds();
            else ReleaseAll();
        }
    }

    /// <summary>The player has struck a string at a fret. String 0 is the high E. The sound has already started.</summary>
    public Action<int, int>? Struck { get; set; }

    /// <summary>Called once a frame with the sounding notes, as if a microphone had heard them.</summary>
    public Action<DetectionOutput>? Heard { get; set; }

    /// <summary>The fret before the first visible one.</summary>
    public int Hand => _wantedHand;

    /// <summary>Moves the visible frets, as soon as no finger is on them.</summary>
    public void MoveHand(int hand, bool instant = false)
    {
        _wantedHand = Math.Clamp(hand, 0, MostHand);
        if (instant) _hand = _wantedHand;
    }

    /// <summary>Whether a fret is visible after the hand has moved.</summary>
    public bool Shows(int fret) => fret == 0 || (fret > _wantedHand && fret <= _wantedHand + NeckArt.Columns);

    /// <summary>The position of a fret in this view; for fret 0, the place to strum the string.</summary>
    public Vector2 MiddleOf(int line, int fret) => new(XOf(Art, fret), Art.Top + (line + .5f) * Art.Row);

    /// <summary>Shows a string that sounds elsewhere, for example in the piece that is playing.</summary>
    public void Show(int line, int fret, double seconds)
    {
        if (line is < 0 or >= NeckTouch.Lines) return;
        _strings[line] = new StringLook(fret, FrameTime.Now, FrameTime.Now + seconds);
    }

    /// <summary>Releases all fingers.</summary>
    public void ReleaseAll()
    {
        _touch.Clear(FrameTime.Now);
        foreach (var sound in _sounds) sound.LetGo(Fade);
    }

    protected override bool OnPointerDown(Pointer pointer)
    {
        Down(pointer.Id, FromStage(pointer.Position));
        return true;
    }

    protected override void OnPointerMove(Pointer pointer)
    {
        var (height, fret) = PlaceOf(FromStage(pointer.Position));
        _touch.Move(pointer.Id, height, fret, FrameTime.Now);
    }

    protected override void OnPointerUp(Pointer pointer) => _touch.Up(pointer.Id, FrameTime.Now);

    protected override bool OnKey(KeyPress key)
    {
        if (!IsPlayable || key.Command || key.Alt || key.Place is < Key.A or > Key.D9) return false;
        if (!key.IsRepeat && Pointed is { } place) Down(FirstKeyFinger - (int)key.Place, place);
        return true;
    }

    protected override void OnKeyUp(KeyPress key) => _touch.Up(FirstKeyFinger - (int)key.Place, FrameTime.Now);

    protected override void OnDeactivate()
    {
        ReleaseAll();
        _voices.Stop();
        Array.Clear(_strings);
    }

    protected override void OnDestroy()
    {
        _voices.Dispose();
        _paint.Dispose();
        ForgetArt();
    }

    protected override void OnStep()
    {
        _voices.Step();
        if (!_touch.HasFingers) MoveHandOn();
        if (Heard is not null) TellWhatSounds(Heard);
    }

    protected override void LayoutChildren()
    {
        ForgetArt();
        base.LayoutChildren();
    }

    protected override void Draw(in WorldPen pen)
    {
        var art = Art;
        var top = MathF.Round(art.Top * pen.Scale);
        var strum = MathF.Round(art.Column * NeckArt.Columns * pen.Scale);
        var shift = -_hand * art.Column * pen.Scale;
        pen.Canvas.Save();
        pen.Canvas.ClipRect(new SKRect(0, 0, strum, pen.Size.Height));
        art.Frets.Draw(pen, shift, top);
        art.Numbers.Draw(pen, shift, top);
        pen.Canvas.Restore();
        art.Strum.Draw(pen, strum, top);
        Tint?.Invoke(pen);
        art.Strip.Draw(pen, strum, top);
        if (IsPlayable) DrawPointer(pen, art);
        for (var line = 0; line < NeckTouch.Lines; line++) DrawString(pen, art, line);
        foreach (var mark in Marks) DrawMark(pen, art, mark);
    }

    private NeckArt Art => _art ??= new NeckArt(Size);

    /// <summary>The position of the mouse on the neck.</summary>
    private Vector2? Pointed => Stage?.Input.MousePosition is { } mouse && FromStage(mouse) is var place && Contains(place) && place.Y >= Art.Top ? place : null;

    private void ForgetArt()
    {
        _art?.Dispose();
        _art = null;
    }

    private (float Height, int Fret) PlaceOf(Vector2 place)
    {
        var column = (int)MathF.Floor(place.X / Art.Column);
        return ((place.Y - Art.Top) / Art.Row, column >= NeckArt.Columns ? 0 : (int)MathF.Round(_hand) + 1 + Math.Max(0, column));
    }

    private void Down(int finger, Vector2 place)
    {
        if (!IsPlayable || FrameTime.Now < _playableSince + PauseAfterResume || place.Y < Art.Top) return;
        var (height, fret) = PlaceOf(place);
        _touch.Down(finger, height, fret, FrameTime.Now);
    }

    private void Strike(int line, int fret)
    {
        _sounds[line].LetGo(Fade);
        _sounds[line] = Samples.GuitarString(line, fret)?.Clip is { } clip ? _voices.Next().Play(clip, Volume) : default;
        _strings[line] = new StringLook(fret, FrameTime.Now, double.PositiveInfinity);
        _struck.Add(Technical.OpenStrings[line] + fret);
        Struck?.Invoke(line, fret);
    }

    private void Damp(int line)
    {
        _sounds[line].LetGo(Fade);
        _strings[line] = default;
    }

    private void MoveHandOn()
    {
        if (_hand == _wantedHand) return;
        _hand += (_wantedHand - _hand) * (1 - MathF.Pow(1 - HandSpeed, FrameTime.Delta * 60));
        if (Math.Abs(_wantedHand - _hand) < .01f) _hand = _wantedHand;
    }

    private void TellWhatSounds(Action<DetectionOutput> heard)
    {
        if (_heard.noteStrikes is null) _heard = DetectionOutput.Silence();
        Array.Clear(_heard.noteStrikes);
        Array.Clear(_heard.noteRingings);
        foreach (var pitch in _struck) _heard.noteStrikes[pitch - DetectionOutput.LowestPitch] = true;
        for (var line = 0; line < NeckTouch.Lines; line++)
            if (_touch.Sounds(line) && FrameTime.Now - _strings[line].Since < Ringing)
                _heard.noteRingings[Technical.OpenStrings[line] + _strings[line].Fret - DetectionOutput.LowestPitch] = true;
        _struck.Clear();
        heard(_heard);
    }

    private float XOf(NeckArt art, int fret) => (fret == 0 ? NeckArt.Columns + .5f : fret - .5f - _hand) * art.Column;

    private void DrawString(in WorldPen pen, NeckArt art, int line)
    {
        var y = (art.Top + (line + .5f) * art.Row) * pen.Scale;
        var look = _strings[line];
        var pressed = _touch.FretOf(line);
        var sounds = FrameTime.Now < look.Until;
        var fret = sounds ? look.Fret : pressed;
        var isStill = !sounds && pressed == 0;
        var x = isStill ? Size.Width : fret == 0 ? 0 : Math.Max(0, XOf(art, fret));
        pen.Canvas.Save();
        pen.Canvas.ClipRect(new SKRect(0, 0, x * pen.Scale, pen.Size.Height));
        art.Strings[line].Draw(pen, 0, y);
        pen.Canvas.Restore();
        if (isStill) return;
        var tone = VadColorUtility.GetTouchColor(fret, line);
        var swing = sounds ? 1 - Ease.SmoothStep(Math.Clamp((float)((FrameTime.Now - look.Since) / SwingTime), 0, 1)) : 0;
        _paint.IsStroke = false;
        _paint.Color = tone.WithAlpha((byte)(255 * (1 - swing)));
        pen.Canvas.DrawRect(x * pen.Scale, y - 1.5f * pen.Scale, pen.Size.Width, 3 * pen.Scale, _paint);
        if (swing > .05f) art.SwingOf(tone, Size.Width - x).Draw(pen, x * pen.Scale, y, Math.Min(1, swing * 3), height: swing);
    }

    private void DrawMark(in WorldPen pen, NeckArt art, in NeckMark mark)
    {
        var x = XOf(art, mark.Fret) * pen.Scale;
        if (mark.Alpha <= 0 || (mark.Fret > 0 && (x < 0 || x > art.Column * NeckArt.Columns * pen.Scale))) return;
        var y = (art.Top + (mark.Line + .5f) * art.Row) * pen.Scale;
        var tone = mark.Tone ?? VadColorUtility.GetTouchColor(mark.Fret, mark.Line);
        var isComing = mark is { Shine: 0, Fall: 0 };
        if (isComing) DrawRing(pen, art, x, y, NeckArt.RingDue + mark.Wait * (NeckArt.RingFar - NeckArt.RingDue), 4, tone, (1 - mark.Wait) * mark.Alpha);
        if (mark.Shine > 0)
        {
            art.Glow(tone).Draw(pen, x, y, mark.Alpha);
            for (var ring = 1; ring <= 2; ring++) DrawRing(pen, art, x, y, NeckArt.Disc + 12.5f * ring * Ease.SmoothStep(Math.Min(1, mark.Shine * 2)), 2, tone, mark.Alpha * (ring == 1 ? .7f : .28f));
        }
        if (mark.Wait > 0)
        {
            // Hide the string behind the disc.
            _paint.IsStroke = false;
            _paint.Color = Look.GroundDeep.WithAlpha((byte)(255 * mark.Alpha));
            pen.Canvas.DrawCircle(x, y, (NeckArt.Disc - 1) * art.Unit * pen.Scale, _paint);
        }
        const float tip = -24;
        const float sink = 10;
        art.DiscOf(mark.Label, tone).Draw(pen, x, y + sink * art.Unit * mark.Fall * pen.Scale, mark.Alpha * (1 - mark.Wait * .5f), tip * mark.Fall);
    }

    private void DrawRing(in WorldPen pen, NeckArt art, float x, float y, float radius, float width, SKColor tone, float alpha)
    {
        if (alpha <= 0) return;
        _paint.IsStroke = true;
        _paint.StrokeWidth = width * art.Unit * pen.Scale;
        _paint.Color = tone.WithAlpha((byte)(255 * alpha));
        pen.Canvas.DrawCircle(x, y, radius * art.Unit * pen.Scale, _paint);
    }

    private void DrawPointer(in WorldPen pen, NeckArt art)
    {
        if (Pointed is not { } place) return;
        float column = MathF.Floor(place.X / art.Column), row = MathF.Floor((place.Y - art.Top) / art.Row);
        _paint.IsStroke = false;
        _paint.Color = Look.LightOver;
        pen.Canvas.DrawRect(column * art.Column * pen.Scale, (art.Top + row * art.Row) * pen.Scale, art.Column * pen.Scale, art.Row * pen.Scale, _paint);
    }

    /// <summary>Loads the samples in advance, so that the first touch sounds at once.</summary>
    private static void LoadSounds()
    {
        for (var line = 0; line < NeckTouch.Lines; line++)
            for (var fret = 0; fret <= NeckArt.LastFret; fret++)
                Samples.GuitarString(line, fret)?.Load();
    }

    /// <summary>A sounding string: its fret, the start, and the end if no finger holds it.</summary>
    private readonly record struct StringLook(int Fret, double Since, double Until);
}
