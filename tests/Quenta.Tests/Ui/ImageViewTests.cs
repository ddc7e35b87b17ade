/*
 * Checks which picture an ImageView shows when downloads arrive late, in the wrong order or not at
 * all. SlowWeb keeps every request open until the test answers it, so the test decides the order.
 * An answer is a picture of one color, and Shows renders the stage until its middle has that
 * color. The web is shared by the program, so the earlier one is put back at the end.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tests.Ui;

public sealed class ImageViewTests : IDisposable
{
    private readonly Headless _headless = new();
    private readonly IWeb _before = Device.Web;
    private readonly SlowWeb _web = new();
    private readonly ImageView _view;

    public ImageViewTests()
    {
        Device.Web = _web;
        _view = _headless.Stage.Scenes.Add(new ImageView { Anchor = Anchor.Fill });
        // A cached picture from another test would be shown without asking the web.
        ImageDownloader.Instance.ClearImageCache();
    }

    public void Dispose()
    {
        Device.Web = _before;
        _headless.Dispose();
    }

    [Fact]
    public void Only_the_last_request_is_shown_whenever_it_arrives()
    {
        _view.DownloadImage("https://a.test/first", LocalImageType.AlbumArt, "https://a.test/fallback");
        _view.DownloadImage("https://a.test/second");
        _web.Answer("https://a.test/second", SKColors.Lime);
        Assert.True(Shows(SKColors.Lime));
        _web.Answer("https://a.test/first", SKColors.Red);
        // Gives the late answer time to do damage before the color is checked again.
        _headless.Run(.2);
        Assert.True(Shows(SKColors.Lime));
        // A request that has been overtaken must not ask for its fallback either.
        Assert.False(_web.WasAsked("https://a.test/fallback"));
    }

    [Fact]
    public void A_picture_that_is_missing_is_replaced_by_the_other_one()
    {
        _view.DownloadImage("https://a.test/none", LocalImageType.AlbumArt, "https://a.test/other");
        _web.Answer("https://a.test/none", null);
        // The second address is asked only after the first has failed, and Answer would throw for
        // an address that nobody has asked for yet.
        Assert.True(_headless.RunUntil(() => _web.WasAsked("https://a.test/other")));
        _web.Answer("https://a.test/other", SKColors.Blue);
        Assert.True(Shows(SKColors.Blue));
    }

    private bool Shows(SKColor color) => _headless.RunUntil(() =>
    {
        using var picture = _headless.Render();
        return picture.GetPixel(640, 360) == color;
    });

    private sealed class SlowWeb : IWeb
    {
        private readonly Dictionary<string, TaskCompletionSource<WebResponse>> _waiting = [];

        /// <summary>
        /// A second request for the same address takes the place of the first, which then stays
        /// unanswered.
        /// </summary>
        public Task<WebResponse> Send(WebRequest request) => (_waiting[request.Address] = new TaskCompletionSource<WebResponse>()).Task;

        public bool WasAsked(string address) => _waiting.ContainsKey(address);

        public void Answer(string address, SKColor? color)
        {
            using var bitmap = new SKBitmap(8, 8);
            bitmap.Erase(color ?? default);
            // PNG loses nothing, so Shows can compare the color exactly.
            using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
            // No color stands for a missing picture. An address can be answered once; a second
            // SetResult would throw.
            _waiting[address].SetResult(color is null ? WebResponse.None : new WebResponse(200, data.ToArray()));
        }
    }
}
