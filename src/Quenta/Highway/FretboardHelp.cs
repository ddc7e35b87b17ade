using System.Globalization;
using System.Numerics;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>
/// Helps while the notes wait for the player: it says in words what to play, and shows it on the first frets of a small neck. If the
/// player hits a wrong note, it appears there for a moment in red.
/// </summary>
public sealed class FretboardHelp : View
{
    private const float Top = 98;
    private const float NeckTop = 78;

    /// <summary>The height of the sky at which the help has its full size. Wide windows have less sky.</summary>
    private const float FullSky = 327;

    private const float Rise = 16;

    /// <summary>The frets of the small neck, with the open string.</summary>
    private const int Frets = 8;

    /// <summary>From this fret on, the hand has left the first frets.</summary>
    private const int HighFret = 4;

    /// <summary>A wrong note is shown for a second, and then fades for another.</summary>
    private const float WrongTime = 2;

    private readonly Label _words = new("", Look.TypeTitle) { Anchor = Anchor.Top, Y = 10, Wrap = false, Alpha = 0 };
    private readonly SmallNeck _neck;
    private readonly SmallHead _wrong = new() { Alpha = 0 };
    private float _wrongTime;

    /// <summary>The first of the notes in the text, and their number.</summary>
    private (NoteView? First, int Count) _said;

    public FretboardHelp()
    {
        _neck = new SmallNeck(ColorOf) { Anchor = Anchor.Top, Y = NeckTop };
        Anchor = Anchor.Top;
        Origin = new Vector2(.5f, 0);
        Y = Top;
        Children = [_words, new View { Anchor = Anchor.Top, Alpha = 0, Children = [_neck, _wrong] }];
    }

    /// <summary>The help appears in the sky above this instrument.</summary>
    public required InstrumentArea Area { get; set; }

    public bool IsShowing { get; private set; }

    private View Picture => Children[1];

    /// <summary>Says how to play these notes, which are due together. Without notes, there is no text.</summary>
    public void Say(IReadOnlyList<NoteView> due, float alpha)
    {
        _words.Alpha = Math.Clamp(alpha, 0, 1);
        // Some notes of a chord may have been hit since the last frame.
        var said = (due.Count > 0 ? due[0] : null, due.Count);
        if (_said == said) return;
        _said = said;
        _words.Text = due.Count switch { 0 => "", 1 => WordsFor(due[0].noteObject), _ => WordsFor(due) };
    }

    /// <summary>Shows the small neck with the notes to play.</summary>
    public void ShowAnimated(IReadOnlyList<NoteView> due)
    {
        IsShowing = true;
        _neck.Due = [.. due.Select(note => note.noteObject)];
        // Other instruments show the notes to play themselves.
        Picture.Visible = Area is GuitarNeck;
        Picture.Offset = new Vector2(0, Rise);
        Tween.Move(Picture, Vector2.Zero, Look.TimeMove, Ease.SmoothStep);
        Tween.Fade(Picture, 1, Look.TimeMove, Ease.SmoothStep);
    }

    public void HideAnimated()
    {
        if (!IsShowing) return;
        IsShowing = false;
        Tween.Fade(Picture, 0, Look.TimeQuick, Ease.SmoothStep);
    }

    /// <summary>Shows a wrong note that was heard in place of the one to play, if it is on the first frets.</summary>
    public void SetPlayingNote(int pitch, NoteObject due)
    {
        var (line, fret) = Find(pitch, due.stringNumber, due.fretNumber);
        if (line < 0) return;
        _wrong.Fret = fret;
        // On the neighboring string, it would cover the note to play.
        var aside = fret == due.fretNumber && Math.Abs(line - due.stringNumber) == 1 ? SmallHead.Zoom * Look.NoteWidth : 0;
        _wrong.Offset = SmallNeck.PlaceOf(line, fret) + new Vector2(-aside, NeckTop);
        _wrongTime = WrongTime;
    }

    /// <summary>
    /// Where a wrong note was probably played: if the hand is higher up the neck, on the string of the note to play, or else near its fret;
    /// otherwise on the string with the lowest fret. The string is -1 if the small neck doesn't reach that far.
    /// </summary>
    /// <param name="pitch">The wrong note.</param>
    /// <param name="dueLine">The string of the note to play.</param>
    /// <param name="dueFret">Its fret.</param>
    internal static (int Line, int Fret) Find(int pitch, int dueLine, int dueFret)
    {
        var isHigh = dueFret >= HighFret;
        var (found, distance) = ((-1, 0), int.MaxValue);
        for (var line = 0; line < Technical.OpenStrings.Length; line++)
        {
            var fret = pitch - Technical.OpenStrings[line];
            if (fret is < 0 or >= Frets) continue;
            if (isHigh && line == dueLine) return (line, fret);
            var away = isHigh ? Math.Abs(fret - dueFret) : fret;
            if (away < distance) (found, distance) = ((line, fret), away);
        }
        return found;
    }

    protected override void OnStep()
    {
        _wrongTime = Math.Max(0, _wrongTime - FrameTime.Delta);
        _wrong.Alpha = Math.Min(1, _wrongTime);
        var sky = Area.Size.Height * (.5f - Area.Top / Area.SightHeight);
        Scale = new Vector2(Math.Min(1, (sky - Top) / (FullSky - Top)));
    }

    private SKColor ColorOf(NoteObject note) => NotePainter.Color(note, Area.State.Setup.Instrument);

    private static string WordsFor(IReadOnlyList<NoteView> chord) =>
        Localized.Format("PLAY_STRINGS_TOGETHER", "Play strings {0} together", string.Join(" + ", chord.Select(note => note.noteObject.stringNumber + 1).Order()));

    private string WordsFor(NoteObject note)
    {
        var line = note.stringNumber + 1;
        if (note.fretNumber == 0) return Localized.Format("PLAY_STRING_NUMBER", "Play string {0}", line);
        var color = VadColorUtility.Hex(ColorOf(note));
        return Localized.Format("PLAY_STRING_NUMBER_FRET_NUMBER", "Play string {0}, fret {1}", line, $"<color=#{color}>{note.fretNumber}</color>");
    }

    /// <summary>Six strings and their first frets, with numbers on two sides.</summary>
    private sealed class SmallNeck : View
    {
        private const float Column = 64;
        private const float Row = 20;
        private const float Left = -258;
        private const float Length = Frets * Column + 30;

        private readonly Func<NoteObject, SKColor> _colorOf;

        public SmallNeck(Func<NoteObject, SKColor> colorOf)
        {
            _colorOf = colorOf;
            Cached = true;
            Overflow = Length;
        }

        public NoteObject[] Due
        {
            get;
            set
            {
                field = value;
                Repaint();
            }
        } = [];

        public static Vector2 PlaceOf(int line, int fret) => new(Left + (fret + .5f) * Column, (line + .5f) * Row);

        protected override void Draw(SKCanvas canvas)
        {
            using var paint = new SKPaint { IsAntialias = true };
            // Strings and frets fade out at the ends.
            canvas.SaveLayer();
            for (var fret = 0; fret < Frets; fret++)
            {
                paint.Color = Look.String.WithAlpha((byte)(fret == 0 ? 230 : 128));
                var half = fret == 0 ? 3 : 1;
                canvas.DrawRoundRect(PlaceOf(0, fret).X + Column / 2 - half, 0, half * 2, Row * 6, 1, 1, paint);
            }
            for (var line = 0; line < 6; line++)
            {
                paint.Color = (line < 3 ? Look.NeckStringThin : Look.NeckStringWound).WithAlpha((byte)(IsDue(note => note.stringNumber == line) ? 255 : 140));
                var thickness = GuitarNeck.ThicknessOf(line) / 2;
                canvas.DrawRect(Left - 10, PlaceOf(line, 0).Y - thickness / 2, Length + 10, thickness, paint);
            }
            paint.Color = SKColors.Black;
            paint.BlendMode = SKBlendMode.DstIn;
            using var ends = SKShader.CreateLinearGradient(new SKPoint(Left - 10, 0), new SKPoint(Left + Length, 0),
                [SKColors.Transparent, SKColors.White, SKColors.White, SKColors.Transparent], [0, .1f, .86f, 1], SKShaderTileMode.Clamp);
            paint.Shader = ends;
            canvas.DrawPaint(paint);
            canvas.Restore();

            for (var fret = 0; fret < Frets; fret++) Number(fret, PlaceOf(0, fret).X, -10, IsDue(note => note.fretNumber == fret));
            for (var line = 0; line < 6; line++) Number(line + 1, Left - 24, PlaceOf(line, 0).Y + 5, IsDue(note => note.stringNumber == line));
            foreach (var note in Due)
            {
                if (note.fretNumber is < 0 or >= Frets || note.stringNumber is < 0 or > 5) continue;
                var place = PlaceOf(note.stringNumber, note.fretNumber);
                canvas.Save();
                canvas.Translate(place.X, place.Y);
                SmallHead.Paint(canvas, note.fretNumber, _colorOf(note));
                canvas.Restore();
            }

            bool IsDue(Predicate<NoteObject> test) => Array.Exists(Due, test);

            void Number(int number, float x, float y, bool isDue) =>
                Letters.Draw(canvas, number.ToString(CultureInfo.InvariantCulture), x, y, Letters.Finger, isDue ? Look.TextMain : Look.TextFaint);
        }
    }

    private sealed class SmallHead : View
    {
        public const float Zoom = .62f;

        public int Fret { get; set; }

        public static void Paint(SKCanvas canvas, int fret, SKColor tone)
        {
            canvas.Scale(Zoom);
            NoteArt.PaintGlow(canvas, tone);
            NoteArt.PaintHead(canvas, new HeadText(fret.ToString(CultureInfo.InvariantCulture), "", ""), tone, isFaint: false);
        }

        protected override void Draw(SKCanvas canvas) => Paint(canvas, Fret, Look.TimingMiss);
    }
}
