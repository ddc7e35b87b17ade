using Quenta.Platform;

namespace Quenta.Tests.Ui;

public class FontTests
{
    /// <summary>The fonts for foreign scripts have only the characters that the texts use, and may lack the space.</summary>
    [Theory]
    [InlineData("日本", "語")]
    [InlineData("F♯", "A")]
    public void A_space_after_a_foreign_letter_is_a_space(string before, string after)
    {
        var space = Width($"{before} {after}") - Width(before + after);

        Assert.InRange(space, 2, 8);
    }

    private static float Width(string text) => new Label(text, new TextStyle(20)).Measure(1000).Width;
}
