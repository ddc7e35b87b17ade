using System.Globalization;

namespace Quenta.Ui;

public static class VadStringFormatter
{
    /// <summary>"1 240", with a thin space for every thousand.</summary>
    public static string Grouped(int number) => number.ToString("N0", CultureInfo.InvariantCulture).Replace(',', '\u2009');

    /// <summary>"1:05" for 65 seconds; the minutes can have a colour of their own.</summary>
    public static string TimeToMinutesAndSeconds(int time, string? minuteColor = null)
    {
        var minutes = $"{time / 60}:";
        return (string.IsNullOrEmpty(minuteColor) ? minutes : $"<color={minuteColor}>{minutes}</color>") + $"{time % 60:00}";
    }
}
