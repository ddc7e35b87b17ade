namespace Quenta.Platform;

/// <summary>The current time. <see cref="Now"/> and <see cref="Delta"/> stay the same within one frame.</summary>
public static class FrameTime
{
    /// <summary>A longer gap between two frames counts as this many seconds.</summary>
    private const float LongestStep = 1f / 3f;

    private static double _began;

    public static Clock Clock { get; set; } = new SystemClock();

    /// <summary>Seconds of all frames so far; stops while the window is minimized.</summary>
    public static double Now
    {
        get
        {
            // A view that reads the clock while it is painted will look different in the next frame.
            if (IsPainting) Stage.Current.Stir();
            return field;
        }
        private set;
    }

    internal static bool IsPainting { get; set; }

    /// <summary>Seconds since the last frame.</summary>
    public static float Delta { get; private set; }

    public static long Count { get; private set; }

    /// <summary>Real seconds since this frame began; 0 before the first one.</summary>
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
