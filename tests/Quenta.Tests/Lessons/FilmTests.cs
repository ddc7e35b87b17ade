using Quenta.Content;
using Quenta.Lessons;
using Quenta.Platform;

namespace Quenta.Tests.Lessons;

public sealed class FilmTests : IDisposable
{
    private readonly Pupil _pupil = new();
    private readonly IAssets _shipped = Device.Assets;

    public FilmTests() => Device.Assets = new WithFilm(_shipped);

    [Theory]
    [InlineData(0, -1, 3)]
    [InlineData(1, 2, 1)]
    [InlineData(0, 99, 3)]
    public void AFilmOfTheAssetsIsPlayedToItsEnd(float start, float end, double seconds)
    {
        var page = Open(new LearnSlideVideo { videoHref = "test.mp4", startTime = start, endTime = end });
        _pupil.Stage.Run(seconds - .3);
        Assert.False(page.isCompleted);
        Assert.NotNull(_pupil.Stage.Stage.FindWords("Skip"));

        page.Pause();
        _pupil.Stage.Run(2);
        Assert.False(page.isCompleted);

        page.Resume();
        _pupil.Stage.Run(.5);
        Assert.True(page.isCompleted);
    }

    [Fact]
    public void WithoutItsFilmAPageKeepsItsTitleAndCanBeLeft()
    {
        Open(new LearnSlideVideo { videoHref = "other.mp4", title = "Watch" });

        Assert.Null(_pupil.Stage.Stage.FindWords("Skip"));
        _pupil.Stage.Press(Key.Enter);
        _pupil.Stage.Run(1);
        Assert.IsType<LearnStaticInfoPage>(_pupil.Page);
    }

    public void Dispose()
    {
        Device.Assets = _shipped;
        _pupil.Dispose();
    }

    private LearnPage Open(LearnSlideVideo film)
    {
        var lesson = new LearnController();
        _pupil.Stage.Stage.Scenes.Add(new Scene { Children = [lesson] });
        _pupil.Stage.Run(.1);
        lesson.Begin(new Learn { slides = [film, new LearnSlideStaticInfo()] }, "");
        _pupil.Stage.RunUntil(() => _pupil.Page is not null);
        _pupil.Stage.Run(.1);
        return lesson.GetCurrentPage()!;
    }

    private sealed class WithFilm(IAssets shipped) : IAssets
    {
        private const string Film = "guitar/test.webp";

        public bool Exists(string path) => path == Film || shipped.Exists(path);

        public Stream Open(string path) => path == Film ? File.OpenRead(Path.Combine(AppContext.BaseDirectory, "Lessons", "Films", "test.webp")) : shipped.Open(path);

        public IEnumerable<string> List(string folder) => shipped.List(folder);
    }
}
