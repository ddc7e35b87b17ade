namespace Quenta.Platform;

/// <summary>What time it is. Within one frame <see cref="Now"/> and <see cref="Delta"/> do not change.</summary>
public static class FrameTime
{
    /// <summary>A longer gap between two frames counts as this much.</summary>
    public const float LongestStep = 1f / 3f;

    private static double _began;

    public static Clock Clock { get; set; } = new SystemClock();

    /// <summary>Seconds that the frames have taken so far; stands still while the window is minimized.</summary>
    public static double Now
    {
        get
        {
            // What is painted by the clock looks different in the next frame.
            if (IsPainting) Stage.Current.Stir();
            return field;
        }
        private set;
    }

    internal static bool IsPainting { get; set; }

    /// <summary>Seconds since the last frame.</summary>
    public static float Delta { get; private set; }

    public static long Count { get; private set; }

    /// <summary>Real seconds that this frame has taken until now; 0 before the first one.</summary>
    internal static double Spent => Count == 0 ? 0 : Real - _began;

    /// <summary>Real seconds since the program started.</summary>
    public static double Real => Clock.Seconds;

    /// <summary>Local date and time of day.</summary>
    public static DateTime WallClock => Clock.Now;

    internal static void Advance(double seconds)
    {
        Delta = (float)Math.Clamp(seconds, 0, LongestStep);
        Now += Delta;
        Count++;
        _began = Real;
    }

    internal static void Reset()
    {
        Now = 0;
        Delta = 0;
        Count = 0;
    }
}
