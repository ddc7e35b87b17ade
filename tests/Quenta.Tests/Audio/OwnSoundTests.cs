/*
 * Checks that the music from the loudspeakers is taken out of what the microphone hears, without
 * harm to the notes of the player. Echo builds the signal of the microphone from delayed music and
 * plucked notes, and Listen runs it through an AudioController while Mix plays the same music. The
 * pitches struck after the learning time are collected in _struck, which has to be cleared between
 * two runs that are compared.
 */
using Quenta.Audio;
using Quenta.Platform;

namespace Quenta.Tests.Audio;

public sealed class OwnSoundTests : IDisposable
{
    private const int Rate = AudioController.sampleRate;
    private const int Seconds = 16;

    /// <summary>After this many seconds the echo of the room is known.</summary>
    private const int Learned = 8;

    private readonly Headless _headless = new();
    private readonly SilentAudioOutput _loudspeakers = new();
    /// <summary>
    /// Four strokes a second, each with a note from 48 to 59 and one from 60 to 71: stroke 1 has 53
    /// and 67. Pitch 76 is therefore never in the music and can only come from the player.
    /// </summary>
    private readonly float[] _music = GuitarSound.Record(Enumerable.Range(0, 4 * Seconds).Select(i => (i / 4.0, new[] { 48 + i * 5 % 12, 60 + i * 7 % 12 })))[..(Seconds * Rate)];
    private readonly List<int> _struck = [];

    public OwnSoundTests()
    {
        Device.Audio = _loudspeakers;
        _loudspeakers.Mix = new Mix(_music);
    }

    public void Dispose()
    {
        AudioController.StopMic();
        Device.Microphone = new NoMicrophone();
        Device.Audio = new SilentAudioOutput();
        _headless.Dispose();
    }

    [Fact]
    public void Only_the_player_is_heard_while_the_loudspeakers_play()
    {
        // The player's note comes two seconds after the learning time, because Listen ignores
        // strikes before it.
        Listen(Echo(.5f, (Learned + 2, 76)), new AudioController());
        Assert.Contains(76, _struck);
        var others = _struck.Count(pitch => pitch != 76);

        // The latency test needs to hear the loudspeakers themselves.
        _struck.Clear();
        // This run with the echo left in tells how many strikes the music causes, as the measure
        // for the others.
        Listen(Echo(.5f), new AudioController { HearsItself = true });
        Assert.True(others < _struck.Count / 10, $"{others} of {_struck.Count}");

        // Meanwhile, it has learned the room for the next page.
        var all = _struck.Count;
        _struck.Clear();
        // The echo is removed only from second 8 on. If the room had to be learned from then, far
        // more than a hundredth of the strikes would get through.
        Listen(Echo(.5f), new AudioController { HearsItself = true }, turnsPage: true);
        Assert.True(_struck.Count < all / 100, $"{_struck.Count} of {all}");
    }

    [Fact]
    public void With_headphones_nothing_is_changed()
    {
        var guitar = Echo(0, (2, 64), (5, 52), (9, 57));
        Listen(guitar, new AudioController());
        int[] with = [.. _struck];
        _struck.Clear();
        // Without any music there is nothing to remove, so this run gives the strikes that the
        // first one should have had.
        _loudspeakers.Mix = null;
        Listen(guitar, new AudioController());
        Assert.Equal(_struck, with);
    }

    [Fact]
    public void With_headphones_playing_along_is_not_taken_for_an_echo()
    {
        // The same notes as the music, with human timing, after a second of music alone.
        var random = new Random(3);
        // The upper notes of the music, each 0.1 to 0.13 s late, which is close to the delay of a
        // real echo. The fixed seed makes each run the same.
        var guitar = Echo(0, [.. Enumerable.Range(4, 4 * Seconds - 8).Select(i => (i / 4.0 + .1 + .03 * random.NextDouble(), 60 + i * 7 % 12))]);
        Listen(guitar, new AudioController());
        int[] with = [.. _struck];
        _struck.Clear();
        _loudspeakers.Mix = null;
        Listen(guitar, new AudioController());
        Assert.Equal(_struck, with);
    }

    /// <summary>The music as it returns after a tenth of a second, and notes of a guitar.</summary>
    private float[] Echo(float volume, params (double At, int Pitch)[] notes)
    {
        var heard = GuitarSound.Record(notes.Select(note => (note.At, new[] { note.Pitch })));
        Array.Resize(ref heard, _music.Length);
        // A second reflection arrives after an eighth of a second, inverted and weaker. Math.Max
        // keeps the index valid for the first fortieth of a second, when only the first one has
        // arrived.
        for (var i = Rate / 10; i < heard.Length; i++) heard[i] += volume * (_music[i - Rate / 10] - .3f * _music[Math.Max(0, i - Rate / 8)]);
        return heard;
    }

    private void Listen(float[] heard, AudioController ears, bool turnsPage = false)
    {
        Device.Microphone = new ScriptedMicrophone(heard);
        // A new Mix starts the music from its beginning, in step with the echo. Null stays null:
        // then nothing is played.
        if (_loudspeakers.Mix is not null) _loudspeakers.Mix = new Mix(_music);
        var start = FrameTime.Now;
        ears.handleDetection = output =>
        {
            for (var i = 0; i < DetectionOutput.NoteCount; i++)
                if (output.noteStrikes[i] && FrameTime.Now - start > Learned)
                    _struck.Add(i + DetectionOutput.LowestPitch);
        };
        ears.StartMicrophone(forced: true);
        // Ends a second early, because Mix has no end of its own: AsSpan throws when asked for
        // samples beyond the music.
        while (FrameTime.Now - start < Seconds - 1)
        {
            _headless.Step();
            if (turnsPage && FrameTime.Now - start > Learned) ears.HearsItself = false;
            ears.StepMicrophone();
        }
    }

    private sealed class Mix(float[] music) : IPlayedSound
    {
        private int _next;

        public bool Read(Span<float> samples)
        {
            music.AsSpan(_next, samples.Length).CopyTo(samples);
            _next += samples.Length;
            return true;
        }
    }
}
