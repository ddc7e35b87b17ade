using System.Diagnostics;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Benchmarks.Figures;

public static class Menu
{
    private const double Frame = 1000 / 60.0;

    /// <summary>The songs that ship are scrolled through from end to end and back, as fast as a wheel does it and much faster.</summary>
    public static void SongsScrolling()
    {
        using var headless = Open();
        var list = headless.Stage.Find<VirtualList>()!;
        using var canvas = new Canvas(headless);
        var songs = SongRows.Of(SongsListInfo.songs).Sum(row => row.songInfos.Length);
        foreach (var speed in new[] { 25, 25, 100 })
        {
            var milliseconds = new List<double>();
            foreach (var way in new[] { speed, -speed })
                for (var position = list.Position; position >= 0 && position <= list.Range; position += way)
                {
                    list.Position = position;
                    milliseconds.Add(canvas.Paint());
                }
            Measure.Tell($"a frame at {60 * speed:N0} pixels a second", [.. milliseconds],
                $"longest {milliseconds.Max():0.0} ms, {milliseconds.Count(time => time > Frame)} of {milliseconds.Count:N0} dropped, {songs} tiles");
        }
    }

    /// <summary>From the click on a song until its first note is given to the loudspeaker, and the longest frame meanwhile.</summary>
    public static void SongOpening()
    {
        var output = new SilentAudioOutput { Played = [] };
        Device.Audio = output;
        using var headless = Open();
        using var canvas = new Canvas(headless);
        for (var i = 0; i < 60; i++) canvas.Paint();
        foreach (var (what, song) in new[] { ("the first song", "Twinkle, Twinkle, Little Star"), ("the next one", "When the Saints Go Marching In") })
        {
            output.Played.Clear();
            var longest = 0.0;
            var start = Stopwatch.GetTimestamp();
            headless.Click(song);
            while (output.Played.Count == 0)
            {
                var frame = canvas.Paint();
                longest = Math.Max(longest, frame);
                Thread.Sleep((int)Math.Max(0, Frame - frame));
            }
            Measure.Tell($"{what} is heard after", [Stopwatch.GetElapsedTime(start).TotalMilliseconds], $"longest frame {longest:0} ms");
        }
    }

    private static Headless Open()
    {
        var headless = new Headless();
        var catalogue = Catalogue.Read();
        // Twice as many as ship.
        catalogue.Songs.Songs.AddRange(catalogue.Songs.Songs.ToArray());
        APIClientSingleton.Instance.SetData(catalogue);
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        var menu = headless.Stage.Scenes.Add(new MenuController());
        menu.SwitchOn();
        menu.DidBecomeActive();
        headless.Run(2);
        return headless;
    }

    private sealed class Canvas(Headless headless) : IDisposable
    {
        private readonly SKBitmap _bitmap = new(new SKImageInfo(headless.Width, headless.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        private SKCanvas? _canvas;

        /// <summary>One frame; gives its milliseconds.</summary>
        public double Paint()
        {
            var start = Stopwatch.GetTimestamp();
            headless.Step();
            headless.Stage.Render(_canvas ??= new SKCanvas(_bitmap));
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        public void Dispose()
        {
            _canvas?.Dispose();
            _bitmap.Dispose();
        }
    }
}
