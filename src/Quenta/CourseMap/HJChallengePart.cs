using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>A piece in a challenge, and how to play it.</summary>
public sealed class HJChallengePart
{
    public ChallengeType challengeType;

    /// <summary>The piece to play is its first item.</summary>
    public Song song = new();

    public AnnotationInfo info = new();
    public SongDisplayType songDisplayType;
}
