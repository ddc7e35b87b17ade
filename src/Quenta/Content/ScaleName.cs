using Quenta.Foundation;

namespace Quenta.Content;

public static class ScaleName
{
    /// <summary>The name shown to the player of a scale like "A minor" or "D mixolydian".</summary>
    public static string Shown(string name)
    {
        if (name.Split(' ', 2) is not [var tonic, var kind]) return name;
        var letter = PitchNamesList.Shown(tonic);
        // Some languages write the keys "C-dur" and "a-moll".
        return Localized.Format("SCALE_" + kind.ToUpperInvariant().Replace(' ', '_'), "{0} " + kind, letter, letter.ToLowerInvariant());
    }
}
