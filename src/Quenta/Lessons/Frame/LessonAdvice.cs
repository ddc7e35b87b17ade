using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Tells a player below the title why the last note didn't count.</summary>
internal sealed class LessonAdvice : Label
{
    public LessonAdvice()
    {
        Anchor = Anchor.Top;
        // The on-screen guitar begins just below the title.
        Y = GameInfo.isVirtualGuitarMode ? Look.SpaceTop + Look.SizeControl : 160;
        TextAlign = Align.Center;
        Style = Look.TypeHeading;
    }
}
