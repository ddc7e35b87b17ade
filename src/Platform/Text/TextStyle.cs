namespace Quenta.Platform;

/// <summary>How letters look. Color is not part of it, so that it can change without a new layout. Vary one with <c>with</c>.</summary>
public sealed record TextStyle(float Size, int Weight = 600)
{
    /// <summary>Family name; none for the program's own font.</summary>
    public string Font { get; init; } = "";

    public bool Italic { get; init; }

    /// <summary>Space added between letters, in shares of the size.</summary>
    public float LetterSpacing { get; init; }

    /// <summary>Space added between words, in shares of the size.</summary>
    public float WordSpacing { get; init; }

    /// <summary>Height of a line, in shares of the size.</summary>
    public float LineHeight { get; init; } = 1.25f;
}
