using System.Numerics;
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>
/// A piano keyboard. Keys in use have the color of their note, and sounding keys glow. If <see cref="IsPlayable"/> is true, the player
/// can play it with fingers, the mouse or the computer's keys.
/// </summary>
public sealed class Keyboard : SpriteView
{
    private const int MiddleC = 60;
    private const float TouchVolume = .35f;
    private const float Fade = .2f;
    private const float PressTime = .09f;

    /// <summary>Computer keys count as fingers, with ids from here downward.</summary>
    private const int FirstKeyFinger = -100;

    private readonly NoteVoices _voices = new();
    private readonly Dictionary<int, (int Pitch, NoteVoices.Touch Sound)> _fingers = [];

    // For each key: how far it is down, how many fingers hold it, and until when it sounds on its own.
    private readonly float[] _down = new float[128];
    private readonly int[] _held = new int[128];
    private readonly double[] _soundsUntil = new double[128];

    private int[] _marked = [];
    private KeyboardArt? _art;
    private ComputerKeys? _computerKeys;
    private int _hovered = -1;

    public Keyboard()
    {
        Overflow = 0;
        Clip = true;
    }

    public KeyRange Keys
    {
        get;
        set
        {
            field = value;
            _computerKeys = null;
            ForgetArt();
        }
    } = new(60, 84);

    /// <summary>The keys in use. The others are dark.</summary>
    public IReadOnlySet<int> Lit
    {
        get;
        set
        {
            field = value;
            _marked = [.. value];
            _computerKeys = null;
            ForgetArt();
        }
    } = new HashSet<int>();

    /// <summary>The keys that need a letter, if they differ from <see cref="Lit"/>.</summary>
    public IReadOnlySet<int>? Lettered
    {
        get;
        set
        {
            field = value;
            _computerKeys = null;
            ForgetArt();
        }
    }

    /// <summary>How the names of black keys are spelled. Set it before <see cref="Lit"/>.</summary>
    public Spelling Spelling { get; set; } = Spelling.AllSharps;

    /// <summary>Whether the player can play. False also stops all held notes.</summary>
    public bool IsPlayable
    {
        get;
        set
        {
            if (field == value) return;
            field = TakesPointer = value;
            if (value) LoadSounds();
            else ReleaseAll();
        }
    }

    /// <summary>The player has pressed a key. Its sound has already started.</summary>
    public Action<int>? Pressed { get; set; }

    public Action<int>? Released { get; set; }

    public bool IsDown(int pitch) => _held[pitch] > 0 || FrameTime.Now < _soundsUntil[pitch];

    /// <summary>Shows a key that sounds elsewhere: in the piece that is playing, or on the player's own piano.</summary>
    public void Show(int pitch, double seconds)
    {
        if (pitch is >= 0 and < 128) _soundsUntil[pitch] = Math.Max(_soundsUntil[pitch], FrameTime.Now + seconds);
    }

    /// <summary>The position of a key in this view.</summary>
    public SKRect AreaOf(int pitch)
    {
        var white = Size.Width / Keys.WhiteCount;
        var isBlack = KeyRange.IsBlack(pitch);
        return SKRect.Create((Keys.Place(pitch) + (isBlack ? KeyboardArt.BlackPlace : 0)) * white, 0, isBlack ? white * KeyboardArt.BlackWidth : white, isBlack ? Art.BlackFoot : Size.Height);
    }

    /// <summary>The key at a position; -1 outside the keys. For touches, black keys are as wide as white ones.</summary>
    public int KeyAt(Vector2 place)
    {
        if (!Contains(place)) return -1;
        var white = Size.Width / Keys.WhiteCount;
        for (var pitch = Keys.First; pitch <= Keys.Last; pitch++)
        {
            var isBlack = KeyRange.IsBlack(pitch);
            if (isBlack && place.Y >= Art.BlackFoot) continue;
            var left = (Keys.Place(pitch) + (isBlack ? .5f : 0)) * white;
            if (place.X < left || place.X >= left + white) continue;
            // The next black key is on top of this one.
            var next = pitch + 1;
            var nextIsMeant = !isBlack && place.Y < Art.BlackFoot && KeyRange.IsBlack(next) && next <= Keys.Last && place.X >= left + white / 2;
            return nextIsMeant ? next : pitch;
        }
        return -1;
    }

    /// <summary>Releases all fingers.</summary>
    public void ReleaseAll()
    {
        foreach (var finger in _fingers.Keys.ToArray()) Release(finger);
    }

    protected override bool OnPointerDown(Pointer pointer)
    {
        Press(pointer.Id, KeyAt(FromStage(pointer.Position)));
        return true;
    }

    protected override void OnPointerUp(Pointer pointer) => Release(pointer.Id);

    protected override bool OnKey(KeyPress key)
    {
        if (!IsPlayable || key.Command || key.Alt || ComputerKeys.PitchOf(key.Place) is not { } pitch) return false;
        if (!key.IsRepeat) Press(FirstKeyFinger - (int)key.Place, pitch);
        return true;
    }

    protected override void OnKeyUp(KeyPress key) => Release(FirstKeyFinger - (int)key.Place);

    protected override void OnDeactivate()
    {
        ReleaseAll();
        Array.Clear(_soundsUntil);
        Array.Clear(_down);
        _voices.Stop();
    }

    protected override void OnDestroy()
    {
        _voices.Dispose();
        ForgetArt();
    }

    protected override void OnStep()
    {
        _voices.Step();
        for (var pitch = Keys.First; pitch <= Keys.Last; pitch++)
            _down[pitch] = Math.Clamp(_down[pitch] + FrameTime.Delta * (IsDown(pitch) ? 1 / PressTime : -1 / Look.TimeMove), 0, 1);
        _hovered = IsPlayable && Stage!.Input.MousePosition is { } mouse ? KeyAt(FromStage(mouse)) : -1;
    }

    protected override void Draw(in WorldPen pen)
    {
        var art = Art;
        art.White.Draw(pen, 0, 0);
        if (_hovered >= 0 && !KeyRange.IsBlack(_hovered)) art.Over.Draw(pen, art.XOf(_hovered) * pen.Scale, 0);
        for (var pitch = Keys.First; pitch <= Keys.Last; pitch++)
            if (_down[pitch] > 0 && !KeyRange.IsBlack(pitch))
                art.WhiteDown(KeyboardArt.Tone(pitch)).Draw(pen, art.XOf(pitch) * pen.Scale, 0, Ease.SmoothStep(_down[pitch]));
        if (IsPlayable) DrawMarks(pen, art, areBlack: false);
        art.Black.Draw(pen, 0, 0);
        for (var pitch = Keys.First; pitch <= Keys.Last; pitch++)
            if (_down[pitch] > 0 && KeyRange.IsBlack(pitch))
                art.BlackDown.Draw(pen, art.XOf(pitch) * pen.Scale, 0, Ease.SmoothStep(_down[pitch]));
        if (IsPlayable) DrawMarks(pen, art, areBlack: true);
    }

    protected override void LayoutChildren()
    {
        ForgetArt();
        base.LayoutChildren();
    }

    private ComputerKeys ComputerKeys => _computerKeys ??= new ComputerKeys(Keys, Lettered ?? Lit);

    private KeyboardArt Art => _art ??= new KeyboardArt(Keys, Size, Lit, Spelling, PixelScale);

    private void ForgetArt()
    {
        _art?.Dispose();
        _art = null;
    }

    /// <summary>Draws the letters for the keys of the piece, and marks middle C.</summary>
    private void DrawMarks(in WorldPen pen, KeyboardArt art, bool areBlack)
    {
        const float above = 36;
        var y = art.LabelHeight(areBlack) * pen.Scale;
        foreach (var pitch in _marked)
        {
            if (KeyRange.IsBlack(pitch) != areBlack || ComputerKeys.KeyOf(pitch) is not { } key) continue;
            var width = art.WhiteWidth * (areBlack ? KeyboardArt.BlackWidth : 1);
            art.Cap(key, _down[pitch] > .5f).Draw(pen, (art.XOf(pitch) + width / 2) * pen.Scale, y);
        }
        if (areBlack || MiddleC < Keys.First || MiddleC > Keys.Last) return;
        art.Dot.Draw(pen, (art.XOf(MiddleC) + art.WhiteWidth / 2) * pen.Scale, y - (Lit.Contains(MiddleC) ? above * pen.Scale : 0));
    }

    private void Press(int finger, int pitch)
    {
        if (!IsPlayable || pitch < 0) return;
        Release(finger);
        _fingers[finger] = (pitch, Samples.PianoKey(pitch)?.Clip is { } clip ? _voices.Next().Play(clip, TouchVolume) : default);
        _held[pitch]++;
        Pressed?.Invoke(pitch);
    }

    private void Release(int finger)
    {
        if (!_fingers.Remove(finger, out var key)) return;
        key.Sound.LetGo(Fade);
        _held[key.Pitch]--;
        Released?.Invoke(key.Pitch);
    }

    /// <summary>Loads the samples in advance, so that the first touch sounds at once.</summary>
    private void LoadSounds()
    {
        for (var pitch = Keys.First; pitch <= Keys.Last; pitch++) Samples.PianoKey(pitch)?.Load();
    }
}
