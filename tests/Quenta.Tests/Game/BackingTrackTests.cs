/*
 * Checks which recording accompanies a song and how Follow keeps it in step with the play line.
 * Load offers the track a single recording, loads a song and runs one frame; the tests then read
 * Clip, Pitch and Time.
 */
using Quenta.Content;
using Quenta.Game;
using Quenta.Platform;

namespace Quenta.Tests.Game;

public sealed class BackingTrackTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    /// <summary>
    /// Device.Assets is shared by the whole process, so Dispose has to put these back after Load
    /// has replaced them.
    /// </summary>
    private readonly IAssets _assets = Device.Assets;
    private readonly BackingTrack _track = new();

    public void Dispose()
    {
        _track.Dispose();
        _headless.Dispose();
        _installation.Dispose();
        Device.Assets = _assets;
    }

    [Theory]
    [InlineData("song.1.annotation.0", "tune_rhythm.mp3", true)]
    [InlineData("song.1.annotation.1", "tune_melody.mp3", true)]
    [InlineData("song.1.annotation.0", "tune_melody.mp3", false)]
    public void Is_the_track_that_the_player_does_not_play(string id, string file, bool expected)
    {
        Load(id, file);
        Assert.Equal(expected, _track.Clip is not null);
    }

    [Fact]
    public void Of_the_last_song_is_removed_when_the_next_has_none()
    {
        Load("song.1.annotation.0", "tune_rhythm.mp3");
        Load("song.2.annotation.0", "");
        Assert.Null(_track.Clip);
    }

    /// <summary>It corrects a small drift with its pitch, and jumps if the drift is larger.</summary>
    [Theory]
    [InlineData(.005, 1, false)]
    [InlineData(.03, 1.006, false)]
    [InlineData(-.03, .994, false)]
    [InlineData(.07, 1, true)]
    [InlineData(.07, 1, false, 95)]
    public void Follows_the_play_line_at_its_own_tempo(double behind, float pitch, bool jumps, int tempo = 100)
    {
        Load("song.1.annotation.0", "tune_rhythm.mp3");
        // Starts the track at .2 seconds, from which the second call measures the drift. A drift
        // of .03 gives a pitch of 1.006, .005 is ignored, and .07 jumps to .27. At tempo 95 the
        // track isn't followed and stays at .2.
        _track.Follow(.2, 100);
        Assert.Equal(tempo == 100, _track.Follow(.2 + behind, tempo));
        Assert.Equal(pitch, _track.Pitch, .0001f);
        Assert.Equal(jumps ? .2 + behind : .2, _track.Time, .0001);
    }

    [Fact]
    public void Does_not_move_before_it_starts()
    {
        Load("song.1.annotation.0", "tune_rhythm.mp3");
        _track.Follow(-1, 100);
        Assert.Equal(0, _track.Time);
    }

    private void Load(string id, string file)
    {
        // Wraps the assets kept at the start, so a second Load replaces the first recording
        // instead of adding to it.
        Device.Assets = new Recordings(_assets, "SongPrehear/" + file);
        var song = new Annotation { Id = id, TrackHref = "tune.mp3" };
        _track.Load(song, song);
        _headless.Step();
    }
}
