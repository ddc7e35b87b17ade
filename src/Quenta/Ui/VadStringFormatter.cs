using System.Globalization;
using Quenta.Foundation;

namespace Quenta.Ui;

public static class VadStringFormatter
{
    /// <summary>"85%", or "85 %" or "%85", depending on the language.</summary>
    public static string Percent(float value) =>
        Localized.Format("PERCENT", "{0}%", value.ToString("G7", CultureInfo.InvariantCulture).Replace(".", Localized.String("DECIMAL_SIGN", ".")));

    /// <summary>"1:05" for 65 seconds; the minutes can have a separate color.</summary>
    public static string TimeToMinutesAndSeconds(int time, string? minuteColor = null)
    {
        var minutes = $"{time / 60}:";
        return (string.IsNullOrEmpty(minuteColor) ? minutes : $"<color={minuteColor}>{minutes}</color>") + $"{time % 60:00}";
    }
}
