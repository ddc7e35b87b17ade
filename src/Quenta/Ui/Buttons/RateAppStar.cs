/*
 * Shows a star in gold while selected and faint otherwise; whoever owns it sets the state.
 */
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>One star of a rating.</summary>
public sealed class RateAppStar : Button
{
    private readonly IconView _star = new(Icon.Star, Look.SizeControl);

    public RateAppStar()
    {
        FocusRadius = Look.RadiusControl;
        Add(_star);
        // Runs the setter, which gives the star its faint color.
        selected = false;
    }

    public bool selected
    {
        get;
        set
        {
            field = value;
            _star.Tone = value ? Look.Gold : Look.TextFaint;
        }
    }
}
