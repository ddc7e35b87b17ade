using Quenta.Foundation;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Chooses a range of levels with two balls on one string. The player drags them, or moves them with the arrow keys.</summary>
public sealed class RangeSlider : View
{
    private static readonly Surface Still = new(Look.StringStill);
    private static readonly Surface Sounding = new(Look.String) { Glow = Look.GlowNear(Look.String) };

    private readonly Grip _min;
    private readonly Grip _max;

    /// <summary>The ball that the pointer moves. If both are in one place, the first movement decides.</summary>
    private Grip? _held;

    public RangeSlider()
    {
        Height = Look.SizeGrip;
        TakesPointer = true;
        Children = [_min = new Grip(this, isMax: false), _max = new Grip(this, isMax: true)];
    }

    /// <summary>Space before the first level, and after the last one.</summary>
    public float Inset { get; init; } = Look.SizeBall / 2;

    public SongDifficulty Value { get; private set; }

    /// <summary>The player has moved a ball to another level.</summary>
    public Action<SongDifficulty>? onValueChanged { get; init; }

    private float Length => Size.Width - 2 * Inset;

    private int Steps => Math.Max(1, Value.highest - 1);

    /// <summary>Shows a range. The balls slide to its ends, or are there at once.</summary>
    public void SetValue(SongDifficulty range, bool slides = true)
    {
        Value = range;
        _min.GoHome(slides);
        _max.GoHome(slides);
    }

    /// <summary>Gives the focus to the lower end.</summary>
    public void Focus() => Stage!.Focus(_min, Stage.ShowsFocus);

    protected override void Draw(SKCanvas canvas)
    {
        var top = (Size.Height - Look.SizeString) / 2;
        Still.Paint(canvas, SKRect.Create(Inset, top, Length, Look.SizeString));
        if (_max.Middle > _min.Middle) Sounding.Paint(canvas, new SKRect(_min.Middle, top, _max.Middle, top + Look.SizeString));
    }

    protected override bool OnPointerDown(Pointer pointer)
    {
        var x = FromStage(pointer.Position).X;
        _held = Value.min == Value.max ? null : Math.Abs(x - _min.Middle) < Math.Abs(x - _max.Middle) ? _min : _max;
        Follow(pointer);
        _held?.GoHome(slides: true);
        return true;
    }

    protected override void OnPointerMove(Pointer pointer)
    {
        var level = Follow(pointer);
        _held?.Hold(level);
    }

    protected override void OnPointerUp(Pointer pointer) => _held?.GoHome(slides: true);

    /// <summary>Moves the end to the pointer's level, and returns where between two levels the pointer is.</summary>
    private float Follow(Pointer pointer)
    {
        var place = 1 + (FromStage(pointer.Position).X - Inset) / Length * Steps;
        var level = (int)MathF.Round(place);
        _held ??= level < Value.min ? _min : level > Value.max ? _max : null;
        _held?.Move(level);
        return place;
    }

    /// <summary>One end of the range, with its ball.</summary>
    private sealed class Grip : Control
    {
        private readonly RangeSlider _slider;
        private readonly bool _isMax;

        /// <summary>The ball's level; a fraction while it moves.</summary>
        private float _place = 1;

        public Grip(RangeSlider slider, bool isMax)
        {
            (_slider, _isMax) = (slider, isMax);
            Anchor = Anchor.Fill;
            FocusRadius = Look.RadiusRound;
            // The slider knows which ball the player means.
            TakesPointer = false;
        }

        public float Middle => _slider.Inset + (_place - 1) / _slider.Steps * _slider.Length;

        protected override SKRect FocusArea => SKRect.Inflate(Area, 5, 5);

        private SKRect Area => SKRect.Create(Middle - Look.SizeBall / 2, (Size.Height - Look.SizeBall) / 2, Look.SizeBall, Look.SizeBall);

        private int Level => _isMax ? _slider.Value.max : _slider.Value.min;

        public void Move(int level)
        {
            var before = _slider.Value;
            _slider.Value = _isMax ? before.MoveMax(level) : before.MoveMin(level);
            if (_slider.Value != before) _slider.onValueChanged?.Invoke(_slider.Value);
        }

        /// <summary>Puts the ball under the pointer, but not past the other ball.</summary>
        public void Hold(float place)
        {
            Tween.StopAll(this);
            var range = _slider.Value;
            Place(_isMax ? Math.Clamp(place, range.min, range.highest) : Math.Clamp(place, 1, range.max));
        }

        /// <summary>Puts the ball on its level.</summary>
        public void GoHome(bool slides)
        {
            var (from, to) = (_place, Level);
            Tween.Run(slides ? Look.TimeMove : 0, t => Place(from + (to - from) * t), view: this, property: nameof(_place));
        }

        protected override void Draw(SKCanvas canvas) => Ball.White.Paint(canvas, Area);

        protected override bool OnKey(KeyPress key)
        {
            if (!HasFocus) return false;
            int? level = key.Key switch
            {
                Key.Left or Key.Down => Level - 1,
                Key.Right or Key.Up => Level + 1,
                Key.Home => 1,
                Key.End => _slider.Value.highest,
                _ => null,
            };
            if (level is null) return false;
            Move(level.Value);
            GoHome(slides: true);
            return true;
        }

        private void Place(float place)
        {
            _place = place;
            Repaint();
        }
    }
}
