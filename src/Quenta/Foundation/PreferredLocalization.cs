namespace Quenta.Foundation;

/// <summary>The program's languages. Statistics use these names and numbers, so don't change them.</summary>
public enum PreferredLocalization
{
    English = 0,
    Russian = 1,
    Swedish = 2,
    Ukrainian = 3,
    German = 4,
    French = 5,
    Spanish = 6,
    Portuguese = 7,
    Finnish = 8,
    Korean = 9,
    Japanese = 10,
    Indonesian = 11,
    Polish = 12,
    ChineseSimplified = 13,
    ChineseTraditional = 14,
    Turkish = 15,
    Italian = 16,
    Romaian = 17,
    Hungarian = 18,
    SerboCroatian = 19,
    Czeck = 20,
    Bulgarian = 21,
    Greek = 22,
}
