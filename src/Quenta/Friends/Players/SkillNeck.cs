/*
 * Draws a neck with twelve equally wide level columns and a row for each skill above level 0,
 * whose bar ends in a note at the player's level. The constructor picks and centers the rows.
 * Arrive starts a tween in each row that moves _way to 1, and End turns _way into the x position
 * shared by the note and the end of the bar.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Friends;

/// <summary>Every skill is a string, and every level a fret on it: the note marks the player's level.</summary>
internal sealed class SkillNeck : View
{
    /// <summary>
    /// Higher levels are drawn as this one, so that the note stays on the neck.
    /// </summary>
    private const int Levels = 12;
    /// <summary>
    /// Where the level columns begin. The space to the left of it holds the skill names.
    /// </summary>
    private const float Nut = 182;
    private const float RowHeight = 60;
    private const float TimeBetween = .04f;

    private readonly Skill[] _skills;

    public SkillNeck(UserLevel level)
    {
        Overflow = 0;
        (string Name, int Level)[] skills =
        [
            (Localized.String("MELODY", "Melody"), level.melody), (Localized.String("RHYTHM", "Rhythm"), level.rhythm), (Localized.String("MEMORY", "Memory"), level.memory),
            (Localized.String("HEARING", "Hearing"), level.hearing), (Localized.String("THEORY", "Theory"), level.theory),
        ];
        // For most players only the first skill is known, so it goes in the middle.
        var known = Array.FindAll(skills, skill => skill.Level > 0);
        // Each missing row moves the others down by half a row: with 1 of 5 skills known, the
        // first row starts 4 * 60 / 2 = 120 below the usual top.
        var top = Look.SpaceTight + (skills.Length - known.Length) * RowHeight / 2;
        // From top to bottom the strings are 2, 2, 3, 4 and 5 thick, since the first would be too
        // thin at 1.
        Children = _skills = [.. known.Select((skill, i) => new Skill(skill.Name, Math.Min(skill.Level, Levels), thickness: Math.Max(2, i + 1)) { Y = top + i * RowHeight })];
    }

    /// <summary>The notes slide into place, from top to bottom.</summary>
    public void Arrive()
    {
        // Each row starts .04 after the one above: 0, .04, .08 and so on.
        foreach (var (i, skill) in _skills.Index()) skill.Arrive(i * TimeBetween);
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var light = SKShader.CreateLinearGradient(default, new SKPoint(0, Size.Height * .4f), [Look.NeckLight, Look.NeckLight.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Color = Look.NeckFill };
        canvas.DrawRect(SKRect.Create(Size), paint);
        paint.Shader = light;
        canvas.DrawRect(SKRect.Create(Size), paint);
        // While a shader is set, it decides the color. It has to go before the columns are painted
        // in plain colors.
        paint.Shader = null;
        var width = (Size.Width - Nut) / Levels;
        for (var i = 0; i < Levels; i++)
        {
            paint.Color = Look.NeckBeats[i % 2 == 0 ? 2 : 1];
            canvas.DrawRect(Nut + i * width, 0, width, Size.Height, paint);
        }
        paint.Color = Look.StringStill;
        canvas.DrawRect(0, 0, Size.Width, 1, paint);
    }

    private sealed class Skill : View
    {
        private readonly int _level;
        private readonly float _thickness;
        private readonly Head _head;
        /// <summary>
        /// How far the note has come, from 0 at the nut to 1 at its level. It starts at 0, so the
        /// notes wait at the nut until Arrive is called.
        /// </summary>
        private float _way;

        public Skill(string name, int level, float thickness)
        {
            (_level, _thickness) = (level, thickness);
            Anchor = Anchor.TopEdge;
            Height = RowHeight;
            _head = Head.Level(level);
            _head.Anchor = Anchor.MiddleLeft;
            // Makes X the center of the note and not its left edge, so it sits right on the end of
            // the bar.
            _head.Pivot = new(.5f, .5f);
            _head.Active = level > 0;
            Children = [new Label(name, Look.TypeStrong) { Anchor = Anchor.MiddleLeft, X = Look.SpaceEdge, MaxWidth = Nut - Look.SpaceEdge - Look.SpaceTight, MaxLines = 1, SmallestZoom = .6f }, _head];
        }

        public void Arrive(float delay) => Tween.Run(Look.TimeMove, t =>
        {
            _way = t;
            // The note moves through layout and the bar through drawing, so both must be renewed
            // to stay together.
            InvalidateLayout();
            Repaint();
        }, view: this).After(delay);

        /// <summary>
        /// The half puts the note in the middle of its column. With columns 50 wide, level 3 ends
        /// at 182 + 2.5 * 50 = 307. Level 0 stays at the nut, as Max prevents a negative distance.
        /// </summary>
        private float End => Nut + Math.Max(0, _level - .5f) * _way * (Size.Width - Nut) / Levels;

        protected override void LayoutChildren()
        {
            // Set before the base lays out the children, so that the new position counts in the
            // same pass.
            _head.X = End;
            base.LayoutChildren();
        }

        protected override void Draw(SKCanvas canvas)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = Look.StringStill };
            canvas.DrawRect(Nut, (Size.Height - _thickness) / 2, Size.Width - Nut, _thickness, paint);
            if (_level == 0) return;
            paint.Color = Look.Blend(Look.Level(_level), Look.GroundDeep, .7f);
            canvas.DrawRoundRect(Nut, (Size.Height - Look.NoteTail) / 2, End - Nut, Look.NoteTail, Look.NoteTail / 2, Look.NoteTail / 2, paint);
        }
    }
}
