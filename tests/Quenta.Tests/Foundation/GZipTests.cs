/*
 * Checks that GZipHelper turns text into a single line and back, and that unreadable input gives
 * an empty string and one logged error instead of an exception.
 */
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public class GZipTests
{
    private const string Packed = "H4sIAAAAAAAA/6tWSlSyUjq8UqkWAKUA8CAKAAAA";

    /// <summary>
    /// Empty input is no error. The last two rows are Packed cut short and Packed with one
    /// character changed.
    /// </summary>
    [Theory]
    [InlineData(Packed, "{\"a\":\"é\"}", 0)]
    [InlineData("", "", 0)]
    [InlineData("abc", "", 1)]
    [InlineData("aGVsbG8gd29ybGQ=", "", 1)]
    [InlineData("H4sIAAAAAAAA/6tWSlSyUjq8", "", 1)]
    [InlineData("H4sIAAAAAAAA/6tWSlSyUjq8UqkWAKUA8CEKAAAA", "", 1)]
    public void Unpacks_or_logs_the_reason(string packed, string text, int errors)
    {
        // ErrorLog is shared, so only the difference counts.
        var before = ErrorLog.Count;
        Assert.Equal(text, GZipHelper.DecompressString(packed));
        Assert.Equal(errors, ErrorLog.Count - before);
    }

    [Fact]
    public void Packs_text_into_one_line_that_can_be_unpacked()
    {
        var text = string.Concat(Enumerable.Range(0, 5000).Select(number => "да🎸" + number * 7919 % 1000));
        var packed = GZipHelper.CompressString(text);
        Assert.DoesNotContain("\n", packed);
        Assert.Equal(text, GZipHelper.DecompressString(packed));
    }
}
