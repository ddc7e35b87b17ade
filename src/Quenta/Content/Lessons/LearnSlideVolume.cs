namespace Quenta.Content;

/// <summary>Asks the player to turn up the volume.</summary>
public sealed class LearnSlideVolume : LearnSlide;
