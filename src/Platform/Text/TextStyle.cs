namespace Quenta.Platform;

/// <summary>How letters look. The color isn't included, so that it can change without a new layout. Use <c>with</c> for variants.</summary>
public sealed record TextStyle(float Size, int Weight = 600)
{
    /// <summary>Family name; empty for the program's default font.</summary>
    public string Font { get; init; } = "";

    public bool Italic { get; init; }

    /// <summary>Space added between letters, as a fraction of the type size.</summary>
    public float LetterSpacing { get; init; }

    /// <summary>Space added between words, as a fraction of the type size.</summary>
    public float WordSpacing { get; init; }

    /// <summary>Line height, as a fraction of the type size.</summary>
    public float LineHeight { get; init; } = 1.25f;
}
