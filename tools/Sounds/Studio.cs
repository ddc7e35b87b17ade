namespace Quenta.Sounds;

/// <summary>Makes recordings equally loud, and cuts the silence at both ends, so that a note starts at once.</summary>
public static class Studio
{
    public const float Notes = 0.16f;
    public const float Effects = 0.12f;

    /// <summary>As loud as the highest sample allows.</summary>
    public const float Loudest = 1;

    private const float Peak = 0.95f;

    /// <param name="loudness">The mean level of the loudest quarter of a second, which determines how loud a sound seems.</param>
    public static float[] Finish(float[] samples, float loudness = Notes)
    {
        var peak = samples.Max(Math.Abs);
        var gain = (float)Math.Min(loudness / LoudestLevel(samples), Peak / peak);
        var first = Math.Max(0, Array.FindIndex(samples, sample => Math.Abs(sample) > peak * 0.02f) - Player.Rate / 500);
        var last = Array.FindLastIndex(samples, sample => Math.Abs(sample) * gain > 0.0005f);
        var result = new float[last - first + 1];
        var rise = Player.Rate / 1000;
        var fall = Math.Min(result.Length / 4, Player.Rate / 10);
        for (var i = 0; i < result.Length; i++)
            result[i] = samples[first + i] * gain * Math.Min(1, i / (float)rise) * Math.Min(1, (result.Length - 1 - i) / (float)fall);
        return result;
    }

    /// <summary>Changes only the loudness, not the length.</summary>
    public static float[][] Level(float[][] channels, float loudness)
    {
        var gain = (float)Math.Min(loudness / channels.Max(LoudestLevel), Peak / channels.Max(channel => channel.Max(Math.Abs)));
        return [.. channels.Select(channel => channel.Select(sample => sample * gain).ToArray())];
    }

    public static float[] Mix(params float[][] parts)
    {
        var mix = new float[parts.Max(part => part.Length)];
        foreach (var part in parts)
            for (var i = 0; i < part.Length; i++) mix[i] += part[i];
        return mix;
    }

    private static double LoudestLevel(float[] samples)
    {
        var window = Math.Min(samples.Length, Player.Rate / 4);
        double power = 0, loudest = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            power += samples[i] * (double)samples[i];
            if (i >= window) power -= samples[i - window] * (double)samples[i - window];
            loudest = Math.Max(loudest, power);
        }
        return Math.Sqrt(loudest / window);
    }
}
