using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Piano keys, and the hands that play them.</summary>
internal sealed class KeysFilm(FilmScore score, AudioClip sound) : DrawnFilm(sound)
{
    private const float Top = 100;
    private const float KeysHigh = 270;

    /// <summary>Extra keys on each side of the played ones, for the fingers that rest.</summary>
    private const int Around = 6;
    private const int FewestKeys = 21;
    private const double Lead = .35;

    private Keyboard _keyboard = null!;
    private Hands _hands = null!;

    public override void Show(double second)
    {
        _ = Picture;
        foreach (var stroke in score.Strokes.Where(stroke => IsHeld(stroke, second)))
            foreach (var note in stroke.Notes) _keyboard.Show(note.Note.pitchNumber, .05);
        _hands.Show(second);
    }

    protected override View MakeScene()
    {
        var pitches = score.Strokes.SelectMany(stroke => stroke.Notes).Select(note => note.Note.pitchNumber).ToHashSet();
        int first = pitches.Min() - Around, last = pitches.Max() + Around, more = Math.Max(0, FewestKeys - (last - first)) / 2;
        _keyboard = new Keyboard { Width = Wide, Height = KeysHigh, Y = Top, Keys = new KeyRange(White(first - more), White(last + more)), Lit = pitches };
        return new View { Anchor = Anchor.Fill, Overflow = 0, Children = [_keyboard, _hands = new Hands(score, _keyboard) { Y = Top, Width = Wide, Height = KeysHigh, Overflow = High }] };
    }

    private static bool IsHeld(FilmStroke stroke, double second) => second >= stroke.At && second < stroke.At + stroke.Length;

    private static int White(int pitch) => KeyRange.IsBlack(pitch) ? pitch - 1 : pitch;

    /// <summary>Draws the hands that play: the right one, the left one, or both.</summary>
    private sealed class Hands(FilmScore score, Keyboard keyboard) : View
    {
        private readonly TextPen _numbers = new(Look.TypeHeading);
        private double _second;

        public void Show(double second)
        {
            _second = second;
            Repaint();
        }

        protected override void Draw(SKCanvas canvas)
        {
            foreach (var hand in score.Strokes.SelectMany(stroke => stroke.Notes).Select(note => note.Hand).Distinct()) Draw(canvas, hand);
        }

        private void Draw(SKCanvas canvas, int hand)
        {
            var isLeft = hand == 2;
            var strokes = score.Strokes.Where(stroke => stroke.Notes.Any(note => note.Hand == hand)).ToList();
            var next = Math.Max(0, strokes.FindLastIndex(stroke => stroke.At - Lead <= _second));
            var place = ThumbOf(strokes[next], hand, isLeft);
            // The hand moves on shortly before its next note.
            if (next > 0) place = float.Lerp(ThumbOf(strokes[next - 1], hand, isLeft), place, Ease.SmoothStep((float)Math.Clamp((_second - strokes[next].At + Lead) / Lead, 0, 1)));
            var pressing = new int[KeyHand.Fingers];
            // A hand that moves on lets go of its keys.
            foreach (var note in strokes.Where(stroke => IsHeld(stroke, _second) && ThumbOf(stroke, hand, isLeft) == place).SelectMany(stroke => stroke.Notes).Where(note => note.Hand == hand))
                pressing[FingerOf(note)] = note.Note.pitchNumber;
            KeyHand.Draw(canvas, keyboard, place, isLeft, pressing, _numbers);
        }

        /// <summary>The position of the thumb when the right finger is on the key of the first note.</summary>
        private float ThumbOf(FilmStroke stroke, int hand, bool isLeft)
        {
            var note = stroke.Notes.First(note => note.Hand == hand);
            var white = Size.Width / keyboard.Keys.WhiteCount;
            // Over a black key, the hand stays near the keys that its other fingers play.
            var pitch = note.Note.pitchNumber;
            return keyboard.AreaOf(KeyRange.IsBlack(pitch) ? isLeft ? pitch - 1 : pitch + 1 : pitch).MidX - (isLeft ? -1 : 1) * FingerOf(note) * white;
        }

        private static int FingerOf(FilmNote note) => int.TryParse(note.Note.lhFinger, out var finger) ? Math.Clamp(finger - 1, 0, KeyHand.Fingers - 1) : 0;
    }
}
