using SkiaSharp;

namespace Quenta.Platform;

/// <summary>What a view stands on: a card, a panel, a key. Shared by all views that look the same.</summary>
public abstract record Background
{
    public abstract void Paint(SKCanvas canvas, SKSize size);
}
