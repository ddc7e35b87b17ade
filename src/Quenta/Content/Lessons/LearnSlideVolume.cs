namespace Quenta.Content;

/// <summary>Asks to turn up the volume.</summary>
public sealed class LearnSlideVolume : LearnSlide;
