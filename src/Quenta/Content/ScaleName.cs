using Quenta.Foundation;

namespace Quenta.Content;

public static class ScaleName
{
    /// <summary>What players call a scale that the catalogue knows as "A minor" or "D mixolydian".</summary>
    public static string Shown(string name) => name.Split(' ', 2) is [var tonic, var kind]
        ? Localized.Format("SCALE_" + kind.ToUpperInvariant().Replace(' ', '_'), "{0} " + kind, PitchNamesList.Shown(tonic))
        : name;
}
