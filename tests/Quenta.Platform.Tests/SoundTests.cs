/*
 * Tests speakers, voices and the recorder against SDL's disk driver. The constructor selects that
 * driver and two temporary files before it opens the speakers; a test then plays tones of constant
 * value through `_voice` and finds them again in the output file. `Heard` reads what was written
 * so far, `HeardToEnd` waits for the silence after a sound, and `Wait` repeats a condition for up
 * to a minute. The device runs on by itself while a test works, so bounds allow for whole blocks,
 * and tests that depend on steady timing repeat the attempt.
 */
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Quenta.Platform.Tests;

/// <summary>
/// Plays into a file and records from one; SDL treats both as devices. On a busy machine, test and device can each stop for a
/// moment at any point.
/// </summary>
public sealed class SoundTests : IDisposable
{
    private const int Rate = 44100;

    // A device takes samples in blocks of this size.
    private const int Lump = 512;

    private readonly string _output = Path.GetTempFileName();
    private readonly string _input = Path.GetTempFileName();
    private readonly Speakers _speakers;
    private readonly IAudioVoice _voice;

    public SoundTests()
    {
        // The device runs in real time, so the frame time has to do so too.
        FrameTime.Clock = new SystemClock();
        FrameTime.Reset();
        // Override priority lets the hint win over an environment variable that names another
        // driver.
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk"u8, SDL.SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, _output);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_INPUT_FILE, _input);
        _speakers = Speakers.Open()!;
        _voice = _speakers.CreateVoice();
    }

    public void Dispose()
    {
        _voice.Dispose();
        _speakers.Dispose();
        File.Delete(_output);
        File.Delete(_input);
    }

    [HearingFact]
    public void A_delayed_clip_plays_once_for_its_length()
    {
        _voice.Clip = Tone(.5f, .1);
        // The pause keeps the sound back until the time and the length of the output are noted.
        _speakers.IsPaused = true;
        _voice.Play(.05);
        Assert.True(_voice.IsPlaying);
        var start = FrameTime.Real;
        var before = Heard().Length;
        _speakers.IsPaused = false;
        var held = FrameTime.Real - start;
        var heard = HeardToEnd();
        Assert.False(_voice.IsPlaying);
        // The first sound comes after the delay of 2205 samples at the earliest. The time spent
        // paused, with a tenth to spare, and five blocks are allowed on top.
        Assert.InRange(Array.FindIndex(heard, sample => sample != 0) - before, .05 * Rate, (.05 + 1.1 * held) * Rate + 5 * Lump);
        // All 4410 samples must arrive at full value, so a clip that runs out isn't faded.
        Assert.Equal((int)(.1 * Rate), heard.Count(sample => sample == .5f));
    }

    [HearingFact]
    public async Task A_long_sound_is_read_while_it_plays_from_any_position()
    {
        const int rate = Rate, seconds = 61;
        var folder = Directory.CreateTempSubdirectory().FullName;
        // The header says PCM with one channel of 8 bits, so a second takes 44100 bytes. A byte of
        // 192 stands for (192 - 128) / 128 = .5.
        await File.WriteAllBytesAsync(Path.Combine(folder, "long.wav"),
        [
            .. "RIFF"u8, .. BitConverter.GetBytes(36 + rate * seconds), .. "WAVEfmt "u8, .. BitConverter.GetBytes(16), 1, 0, 1, 0,
            .. BitConverter.GetBytes(rate), .. BitConverter.GetBytes(rate), 1, 0, 8, 0, .. "data"u8, .. BitConverter.GetBytes(rate * seconds),
            .. Enumerable.Repeat((byte)192, rate * seconds),
        ]);
        var before = Device.Assets;
        Device.Assets = new FolderAssets(folder);
        var clip = (await Sounds.Load("long.wav"))!;
        var last = new short[1];
        // The sound is still being read after `Load` returns; its last frame gives 0 until that is
        // done.
        Wait(() =>
        {
            clip.File!.Read(last, clip.Frames - 1);
            return last[0] != 0;
        });
        _voice.Clip = clip;
        _speakers.IsPaused = true;
        _voice.Play(0);
        // Half a second remains, of which the sleep below uses .4 s without a `Step`.
        _voice.Time = seconds - .5;
        _speakers.IsPaused = false;
        // During a long frame, the device plays all that was read so far.
        Thread.Sleep(400);
        Assert.True(_voice.IsPlaying);
        Wait(() =>
        {
            _speakers.Step();
            return !_voice.IsPlaying;
        });
        Device.Assets = before;
        Assert.Equal(seconds, clip.Length);
        // A sound starts earlier by the time since the device's last block, which can be .03 s.
        Assert.InRange(HeardToEnd().Count(sample => Math.Abs(sample - .5f) < .01f), .48 * Rate, .54 * Rate);
        Directory.Delete(folder, recursive: true);
    }

    [HearingFact]
    public void The_played_sound_stays_in_step_with_the_microphone_during_a_long_frame()
    {
        var step = new float[512];
        Thread.Sleep(100);
        // If the test itself stops for longer, the reader rightly skips ahead.
        Wait(() =>
        {
            // This read marks a place. Then half a second passes without one, and ten blocks, .32
            // s at 16000 samples per second, must all be there.
            _speakers.Mix.Read(step);
            var start = Heard().Length;
            Wait(() => Heard().Length - start > .5 * Rate);
            return Enumerable.Range(0, 10).All(_ => _speakers.Mix.Read(step));
        });
    }

    [HearingFact]
    public void A_delayed_one_shot_starts_together_with_a_delayed_clip()
    {
        _voice.Clip = Tone(.5f, .1);
        _speakers.IsPaused = true;
        _voice.Play(.05);
        _voice.PlayOneShot(Tone(.25f, .1), 1, .05);
        _speakers.IsPaused = false;
        // The sum of .75 appears just where both sounds overlap; they may be up to three blocks
        // apart.
        Assert.InRange(HeardToEnd().Count(sample => sample == .75f), .1 * Rate - 3 * Lump, .1 * Rate);
    }

    [HearingFact]
    public void A_loop_continues_without_a_gap_under_one_shots_until_it_is_paused()
    {
        _voice.Clip = Tone(.25f, .03);
        _voice.Loop = true;
        _voice.Play(0);
        // This is more than two rounds of the .03 s loop, so its seam has been passed.
        Wait(() => Heard().Count(sample => sample != 0) > .06 * Rate);
        // Half of .5 on top of the loop's .25 gives .5, which marks the one-shot in the output.
        _voice.PlayOneShot(Tone(.5f, .02), .5f);
        Wait(() => Heard().SkipWhile(sample => sample != .5f).Contains(.25f));
        _speakers.Step();
        Assert.InRange(_voice.Time, 0, .03);
        _voice.Pause();
        var heard = HeardToEnd().SkipWhile(sample => sample == 0).ToArray();
        // The first unbroken run of sound is dropped; a gap in the loop would leave a second run
        // behind it.
        Assert.DoesNotContain(heard.SkipWhile(sample => sample != 0), sample => sample != 0);
        Assert.Equal((int)(.02 * Rate), heard.Count(sample => sample == .5f));
    }

    [HearingFact]
    public void The_position_moves_smoothly_at_the_pitch_and_from_where_it_was_set()
    {
        _voice.Clip = Tone(.1f, 10);
        _voice.Pitch = 2;
        _voice.Play(0);
        // The position jumps if the device stops for a moment, so this needs a tenth of a second in which it doesn't.
        Wait(() =>
        {
            var start = FrameTime.Real;
            _voice.Time = 5;
            List<(double Now, double Time, double After, double Late)> seen = [(start, 5, FrameTime.Real, Late())];
            while (seen.Count < 20)
            {
                Thread.Sleep(5);
                seen.Add((FrameTime.Real, _voice.Time, FrameTime.Real, Late()));
            }
            var passed = seen[^1].Now - seen[0].Now;
            // An attempt doesn't count if the device drifted by more than .02 s against the clock
            // or one reading took more than .005 s.
            if (seen.Any(each => Math.Abs(each.Late - seen[0].Late) > .02 || each.After - each.Now > .005)) return false;
            Assert.All(seen.Zip(seen.Skip(1)), pair => Assert.InRange(pair.Second.Time - pair.First.Time, 0, 3 * (pair.Second.Now - pair.First.Now) + .05));
            // At pitch 2 the position covers two seconds per second, with a fifth of tolerance
            // either way.
            Assert.InRange((seen[^1].Time - 5) / passed, 1.6, 2.4);
            return true;
        });

        // How far the device is behind the clock.
        double Late() => FrameTime.Real - new FileInfo(_output).Length / 8.0 / Rate;
    }

    [HearingFact]
    public void The_mix_can_be_read_in_step_with_a_microphone()
    {
        _voice.Clip = Tone(.5f, 10);
        var block = new float[512];
        // The reader loses its step whenever the test stops for a moment, so this needs a second and a half in which that is rare.
        Wait(() =>
        {
            _voice.Play(0);
            var loud = 0;
            var start = Heard().Length;
            for (var read = 0; read < 50; read++)
            {
                // A block of 512 is due after each .032 s of output, so 50 blocks take 1.6 s.
                Wait(() => Heard().Length - start >= read * 512 / 16000.0 * Rate);
                if (_speakers.Mix.Read(block) && block.All(sample => Math.Abs(sample - .5f) < .01f)) loud++;
            }
            return loud >= 25;
        });
    }

    [HearingFact]
    public void Sounds_continue_after_a_restart_of_the_sound_server()
    {
        var recorder = new Recorder();
        Assert.True(recorder.Start(recorder.Devices[0].Name, 1, 16000));
        _voice.Clip = Tone(.5f, 10);
        _voice.Play(0);
        var start = FrameTime.Real;
        _voice.Time = 5;
        Thread.Sleep(50);
        _speakers.Restart();
        var before = Heard().Length;
        // `FrameTime.Real` is read after the position, so the time between the two readings can't
        // break the upper bound.
        Assert.InRange(_voice.Time, 5, 5.1 + FrameTime.Real - start);
        Wait(() => Heard().Skip(before).Contains(.5f));
        // The restart ends a recording, and the recorder has to be started again.
        Assert.False(recorder.IsRecording);
        Assert.True(recorder.Start(recorder.Devices[0].Name, 1, 16000));
        recorder.End();
    }

    [Fact]
    public void A_microphone_records_one_channel_at_the_requested_rate()
    {
        var recorder = new Recorder();
        // With .5 in every sample, neither mixing the channels to one nor changing the rate should
        // alter the value.
        File.WriteAllBytes(_input, MemoryMarshal.AsBytes(Enumerable.Repeat(.5f, 1 << 20).ToArray().AsSpan()).ToArray());
        Assert.False(recorder.Start("No such microphone", 1, 16000));
        Assert.True(recorder.Start(recorder.Devices[0].Name, 1, 16000));
        Wait(() => recorder.Position > 2048);
        var window = new float[1024];
        recorder.Read(window, 512);
        Assert.All(window, sample => Assert.Equal(.5f, sample, .01f));
        recorder.End();
        Assert.Equal((false, 0), (recorder.IsRecording, recorder.Position));
    }

    [HearingFact]
    public void A_sound_that_is_cut_off_fades_out()
    {
        _voice.Clip = Tone(.5f, 10);
        _voice.Play(0);
        Wait(() => Heard().Contains(.5f));
        // Like a page that goes silent before it closes.
        _voice.Pause();
        // The `Dispose` of the test class disposes the voice again, so a voice has to put up with
        // a second call.
        _voice.Dispose();
        var heard = HeardToEnd().SkipWhile(sample => sample == 0).ToArray();
        // The fade takes .03 s, about 1323 samples, and needs no further `Step` of the speakers.
        Assert.InRange(heard.Count(sample => sample is > 0 and < .5f), .029 * Rate, .031 * Rate);
        // The sound may only fall, and evenly: .5 spread over 1323 samples is about .0004 each.
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.InRange(pair.First - pair.Second, 0, .001f));
    }

    private static AudioClip Tone(float value, double seconds) => new(Enumerable.Repeat(value, (int)(seconds * Rate)).ToArray());

    private static void Wait(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, TimeSpan.FromMinutes(1)));

    /// <summary>The same once it is silent again.</summary>
    private float[] HeardToEnd()
    {
        var heard = Heard();
        // A last sample of 0 isn't enough, as the silence before a delayed sound ends so too. If
        // nothing sounds at all, the wait fails after a minute.
        Wait(() => (heard = Heard()) is [.., 0] && heard.Any(sample => sample != 0));
        return heard;
    }

    /// <summary>The left channel of everything played so far.</summary>
    private float[] Heard()
    {
        // SDL still has the file open for writing, so this handle has to share that.
        using var file = new FileStream(_output, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        // Cut to whole frames of two floats, as the last one may be half written.
        var bytes = new byte[file.Length / 8 * 8];
        file.ReadExactly(bytes);
        return [.. MemoryMarshal.Cast<byte, float>(bytes).ToArray().Where((_, index) => index % 2 == 0)];
    }

    private sealed class HearingFactAttribute : FactAttribute
    {
        public HearingFactAttribute()
        {
            if (OperatingSystem.IsWindows()) Skip = "On Windows, nobody can read the file while SDL plays into it.";
        }
    }
}
