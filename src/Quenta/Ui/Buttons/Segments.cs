/*
 * Builds one button per word and keeps the index of the picked one. A click goes through Press,
 * which moves the light and then reports the index. Setting Picked from code moves the light too,
 * but doesn't call Changed.
 */
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A choice between a few words; the picked one is lit.</summary>
public sealed class Segments : Row
{
    public Segments(params string[] names)
    {
        Padding = Look.SpaceHair;
        Background = Surface.Well with { Radius = Look.RadiusHead };
        for (var i = 0; i < names.Length; i++)
        {
            // All handlers would share the loop variable and report names.Length after the loop,
            // so each gets its own copy.
            var index = i;
            Add(new Segment(names[i]) { Clicked = () => Press(index) });
        }
        Picked = 0;
    }

    /// <summary>The player has picked another word.</summary>
    public Action<int>? Changed { get; set; }

    public int Picked
    {
        get;
        set
        {
            field = value;
            // The cast requires that this row holds only segments. An index outside the row leaves
            // all of them unlit.
            for (var i = 0; i < Children.Count; i++) ((Segment)Children[i]).IsPicked = i == value;
        }
    }

    private void Press(int index)
    {
        if (index == Picked) return;
        Picked = index;
        Changed?.Invoke(index);
    }

    private sealed class Segment : LitButton
    {
        private readonly Label _name;

        public Segment(string name)
        {
            Height = Look.SizeChip;
            FocusRadius = Look.RadiusSmall;
            _name = Add(new Label(name, Look.TypeLabel with { Weight = Look.WeightStrong }) { Anchor = Anchor.Middle, Wrap = false });
            // The width of the name on one line, plus 16 on each side.
            Width = _name.Measure(float.PositiveInfinity).Width + 2 * Look.SpacePart;
        }

        public bool IsPicked
        {
            set
            {
                _name.Color = value ? Look.TextMain : Look.TextMuted;
                Background = value ? new Surface(Look.SurfaceLit) { Radius = Look.RadiusSmall, Edge = Look.Edge } : null;
            }
        }
    }
}
