/*
 * Tests the decoding of sounds into clips, from files found by name and from a wave file built in
 * memory. Each test runs between the constructor, which points the shared `Device.Assets` at the
 * test folder, and `Dispose`, which puts the earlier assets back. `Pitch` tells from the samples
 * whether a channel holds the expected tone.
 */
namespace Quenta.Platform.Tests;

public sealed class SoundFileTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, so this holds the assets from before the
    /// change.
    /// </summary>
    private readonly IAssets _before = Device.Assets;

    public SoundFileTests() => Device.Assets = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "Files"));

    public void Dispose() => Device.Assets = _before;

    // Both files have 440 Hz on the left and 550 Hz on the right for 0.6 s; an MP3 is padded to whole frames.
    [Theory]
    [InlineData("tone.ogg", .6, .601)]
    [InlineData("tone.mp3", .6, .66)]
    public async Task A_sound_is_decoded_completely_at_once_and_on_another_thread(string file, double shortest, double longest)
    {
        var clip = Sounds.Read(file)!;
        Assert.InRange(clip.Length, shortest - .001, longest);
        Assert.Equal((2, 44100), (clip.Channels, clip.Rate));
        Assert.Equal([440, 550], [Pitch(clip, 0), Pitch(clip, 1)]);
        Assert.Equal(clip.Samples, (await Sounds.Load(file))!.Samples);
    }

    [Fact]
    public async Task A_file_that_is_not_a_sound_gives_null()
    {
        Assert.Null(Sounds.Read("missing.ogg"));
        // This file exists but holds no sound.
        Assert.Null(await Sounds.Load("../Quenta.Platform.Tests.dll"));
    }

    [Fact]
    public void A_wave_file_is_converted_to_one_channel_at_another_rate()
    {
        using var file = new MemoryStream();
        using (var writer = new BinaryWriter(file, System.Text.Encoding.ASCII, leaveOpen: true))
        {
            const int frames = 8000;
            writer.Write("RIFF"u8);
            writer.Write(36 + frames * 4);
            writer.Write("WAVEfmt "u8);
            writer.Write(16);
            writer.Write((short)1);
            writer.Write((short)2);
            writer.Write(8000);
            writer.Write(32000);
            writer.Write((short)4);
            writer.Write((short)16);
            writer.Write("data"u8);
            writer.Write(frames * 4);
            // One int fills a frame: its low half, written first, gives 16384 of 32768, or .5, on
            // the left, and its high half 0 on the right.
            for (var i = 0; i < frames; i++) writer.Write(16384);
        }
        file.Position = 0;
        using var wave = SoundFile.Open(file, "");
        Assert.True(wave.Decode());
        Assert.Equal((1f, 2, .5f), (wave.Clip.Length, wave.Clip.Channels, wave.Clip.Samples[0]));
        var mono = wave.Clip.ToMono(16000);
        Assert.InRange(mono.Length, 15990, 16010);
        // The mean of .5 and 0, taken half way through, far from both ends.
        Assert.Equal(.25f, mono[8000], .001f);
    }

    // Counts upward zero crossings in the middle half second.
    private static double Pitch(AudioClip clip, int channel)
    {
        var samples = clip.Samples.Where((_, index) => index % clip.Channels == channel).Skip(2205).Take(clip.Rate / 2).ToArray();
        // Half a second holds half as many crossings as the frequency in hertz, so 220 make 440.
        return 2 * samples.Zip(samples.Skip(1)).Count(pair => pair is { First: < 0, Second: >= 0 });
    }
}
