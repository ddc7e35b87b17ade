namespace Quenta.Foundation;

/// <summary>A player's level on the course, as it is stored and shown to friends.</summary>
public sealed record UserLevel
{
    public string accountId = "0";
    public int startLevel;
    public bool tutorialCompleted;
    public int plus;
    public int melody;
    public int rhythm;
    public int memory;
    public int hearing;
    public int theory;
    public int total;
}
