using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>What a challenge plays, and how.</summary>
public sealed class HJChallengePart
{
    public ChallengeType challengeType;

    /// <summary>The item to play comes first in it.</summary>
    public Song song = new();

    public AnnotationInfo info = new();
    public SongDisplayType songDisplayType;
}
