using Quenta.Listen;
using Quenta.Platform;

namespace Quenta.Tests.Audio;

/// <summary>Recorded guitars, each with its notes beside it. `tools/Listen` renders them.</summary>
public class RecordingTests
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "Audio", "Recordings");

    public static TheoryData<string> Names => [.. Directory.GetFiles(Folder, "*.ogg").Select(file => Path.GetFileNameWithoutExtension(file))];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_stroke_on_a_real_guitar_is_heard(string name)
    {
        var recording = Sounds.Decode(File.OpenRead(Path.Combine(Folder, name + ".ogg")), name);

        var strikes = Hearing.Strikes(recording);

        Assert.All(Stroke.Read(Path.Combine(Folder, name + ".txt")), stroke =>
            Assert.InRange(Hearing.Delays(stroke, strikes).Count(double.IsFinite), stroke.Needed, 6));
    }
}
