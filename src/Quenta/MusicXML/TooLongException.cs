namespace Quenta.MusicXML;

/// <summary>The score has more music than the program can show, or its file is too large to read.</summary>
public sealed class TooLongException(string message) : Exception(message);
