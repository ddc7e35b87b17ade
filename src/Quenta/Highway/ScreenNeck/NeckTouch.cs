using Quenta.Content;

namespace Quenta.Highway;

/// <summary>
/// The player's fingers on a neck, and the notes that they play. A fret sounds as soon as it is pressed; strings are strummed in the area
/// beside the frets, which counts as fret 0. Line 0 is the high E string.
/// </summary>
internal sealed class NeckTouch
{
    public const int Lines = 6;

    /// <summary>The same note within this time comes from a trembling finger.</summary>
    private const double Tremble = .08;

    private readonly Dictionary<int, Finger> _fingers = [];
    private readonly int[] _frets = new int[Lines];
    private readonly bool[] _sounds = new bool[Lines];
    private readonly double[] _struckAt = [.. Enumerable.Repeat(double.NegativeInfinity, 128)];

    public Action<int, int>? Struck { get; set; }

    /// <summary>A string has stopped sounding.</summary>
    public Action<int>? Damped { get; set; }

    public bool HasFingers => _fingers.Count > 0;

    /// <summary>The pressed fret of a string; 0 if it is open.</summary>
    public int FretOf(int line) => _frets[line];

    public bool Sounds(int line) => _sounds[line];

    /// <param name="height">The distance from the upper edge, in strings: the high E string is at .5.</param>
    public void Down(int id, float height, int fret, double now)
    {
        var finger = _fingers[id] = new Finger { Line = LineAt(height), Fret = fret, Height = height };
        if (fret == 0)
        {
            finger.Began = finger.Line;
            Strike(finger.Line, now);
        }
        Follow(now);
    }

    public void Move(int id, float height, int fret, double now)
    {
        if (!_fingers.TryGetValue(id, out var finger)) return;
        if (fret == 0) Strum(finger, height, now);
        (finger.Line, finger.Fret, finger.Height) = (LineAt(height), fret, height);
        Follow(now);
    }

    public void Up(int id, double now)
    {
        if (_fingers.Remove(id)) Follow(now);
    }

    public void Clear(double now)
    {
        _fingers.Clear();
        Follow(now);
    }

    private static int LineAt(float height) => Math.Clamp((int)MathF.Floor(height), 0, Lines - 1);

    /// <summary>Plays each string between the old and the new position, except the one that the finger has just struck when it came down.</summary>
    private void Strum(Finger finger, float height, double now)
    {
        var goesUp = height < finger.Height;
        for (var i = 0; i < Lines; i++)
        {
            var line = goesUp ? Lines - 1 - i : i;
            var place = line + .5f;
            if (place <= Math.Min(height, finger.Height) || place >= Math.Max(height, finger.Height)) continue;
            if (finger.Began != line) Strike(line, now);
            finger.Began = -1;
        }
    }

    /// <summary>On each string, the highest fret counts. A newly pressed fret sounds; a string without a finger stops.</summary>
    private void Follow(double now)
    {
        for (var line = 0; line < Lines; line++)
        {
            var fret = 0;
            var isHeld = false;
            foreach (var finger in _fingers.Values)
            {
                if (finger.Line != line) continue;
                fret = Math.Max(fret, finger.Fret);
                isHeld |= finger.Fret == 0;
            }
            var isNew = fret != _frets[line];
            _frets[line] = fret;
            if (isNew && (fret > 0 || isHeld)) Strike(line, now);
            else if (fret == 0 && !isHeld && _sounds[line])
            {
                _sounds[line] = false;
                Damped?.Invoke(line);
            }
        }
    }

    private void Strike(int line, double now)
    {
        var pitch = Technical.OpenStrings[line] + _frets[line];
        if (now - _struckAt[pitch] < Tremble) return;
        _struckAt[pitch] = now;
        _sounds[line] = true;
        Struck?.Invoke(line, _frets[line]);
    }

    private sealed class Finger
    {
        public int Line;
        public int Fret;
        public float Height;

        /// <summary>The string that the finger struck when it came down, until the finger leaves it.</summary>
        public int Began = -1;
    }
}
