using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The charge in percent, with an arrow for its direction.</summary>
internal sealed class ChargeNumber(float share) : DrawnPicture
{
    protected override void Paint(PicturePen pen)
    {
        var isFull = share >= 1;
        var y = isFull ? 170 : 196;
        pen.Text(((int)(100 * share)).ToString(), 640, y, Look.TextMain);
        pen.Arrow(new(730, isFull ? y + 26 : y - 40), new(730, isFull ? y - 26 : y + 12), 6, isFull ? Look.Success : Look.Danger);
    }
}
