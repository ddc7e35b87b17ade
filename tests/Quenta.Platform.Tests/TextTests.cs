using SkiaSharp;

namespace Quenta.Platform.Tests;

public class TextTests
{
    private static readonly TextStyle Style = new(20);

    [Theory]
    [InlineData("<color=red><b>Not heard</b></color>\n- Louder", "Not heard\n- Louder")]
    [InlineData("<SIZE=70%>never closed</b>", "never closed")]
    [InlineData("3 < 4, <3 and <unknown>", "3 < 4, <3 and <unknown>")]
    [InlineData("one<br>two", "one\ntwo")]
    public void Tags_are_not_text_and_text_is_not_a_tag(string source, string plain)
    {
        Assert.Equal(plain, RichText.Plain(source));
        Assert.Equal(source, RichText.Plain(RichText.Escape(source)));
    }

    [Fact]
    public void A_tag_applies_until_it_is_closed()
    {
        var (text, spans) = RichText.Parse("12<size=50%> / <color=#11223380>30</size>x</color>y", new TextSpan(0, Style));
        Assert.Equal("12 / 30xy", text);
        Assert.Equal([0, 2, 5, 7, 8], spans.Select(span => span.Start));
        Assert.Equal([20f, 10, 10, 20, 20], spans.Select(span => span.Size));
        Assert.Equal([null, null, new SKColor(0x11, 0x22, 0x33, 0x80), new SKColor(0x11, 0x22, 0x33, 0x80), null], spans.Select(span => span.Color));
    }

    [Fact]
    public void Text_wraps_at_words_and_is_cut_off_when_there_is_no_room()
    {
        var layout = new TextLayout("one two three four", Style);
        layout.Break(float.PositiveInfinity, 0, true);
        var whole = layout.Size;
        Assert.Equal((1, 25f), (layout.LineCount, whole.Height));

        layout.Break(layout.PlaceOf(8), 0, true);
        Assert.Equal((3, 75f), (layout.LineCount, layout.Size.Height));
        Assert.Equal(layout.PlaceOf(7), layout.Size.Width, 2);

        layout.Break(whole.Width - 1, 1, true);
        Assert.Equal(1, layout.LineCount);
        Assert.InRange(layout.Size.Width, whole.Width / 2, whole.Width - 1);
    }

    [Fact]
    public void Balanced_lines_break_no_word()
    {
        var layout = new TextLayout("unmistakable it", Style);
        layout.Break(layout.PlaceOf(13), 0, true);
        layout.Balance();
        Assert.Equal(2, layout.LineCount);
        Assert.Equal(layout.PlaceOf(12), layout.Size.Width, 2);
    }

    [Fact]
    public void A_label_shrinks_before_it_breaks_a_word()
    {
        var whole = new TextLayout("unmistakable", Style).PlaceOf(12);
        using var headless = new Headless();
        headless.Stage.Scenes.Add(new Label("unmistakable", Style) { Width = .8f * whole, Height = 50, SmallestZoom = .7f });
        headless.Step();
        using var picture = headless.Render();
        Assert.True(IsWritten(0, 25));
        Assert.False(IsWritten(25, 25));

        bool IsWritten(int top, int height) =>
            Enumerable.Range(top, height).Any(y => Enumerable.Range(0, 200).Any(x => picture.GetPixel(x, y) != SKColors.Black));
    }

    [Theory]
    [InlineData("句読点。です", 3, false)]
    [InlineData("句読点。です", 4, true)]
    [InlineData("well-known", 5, true)]
    [InlineData("at -5", 4, false)]
    [InlineData("기타", 1, false)]
    public void Lines_break_where_readers_expect_it(string text, int at, bool allowed) =>
        Assert.Equal(allowed, LineBreaks.IsAllowed(text, at));

    [Fact]
    public void A_narrow_space_needs_no_glyph_of_its_own()
    {
        float Width(string text) => new TextLayout(text, Style).PlaceOf(text.Length);
        Assert.InRange(Width("5\u202F%"), Width("5%") + 1, Width("5 %") - .1f);
    }

    [Fact]
    public void Japanese_lines_break_between_phrases()
    {
        const string text = "5フレットは2の指で押さえましょう。";
        Fonts.Language = "ja";
        var ends = Enumerable.Range(1, text.Length - 1).Where(at => LineBreaks.IsAllowed(text, at)).ToArray();
        Fonts.Language = "";
        Assert.Equal("5フレットは|2の|指で|押さえましょう。", string.Concat(text.Select((letter, at) => ends.Contains(at) ? $"|{letter}" : $"{letter}")));
    }

    [Fact]
    public void Digits_line_up_in_columns()
    {
        var pen = new TextPen(Style);
        Assert.Equal(pen.Width("888"), pen.Width("111"));
    }
}
