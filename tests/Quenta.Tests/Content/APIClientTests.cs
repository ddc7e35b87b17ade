/*
 * Checks how the client looks up pieces, songs, drills and tracks, and how it joins them with the
 * player's progress. The tests build a small catalogue, store scores through VadPlayerPrefs and
 * then ask the client again, since progress is added at the time of a request. The instrument and
 * game mode come from GameInfo, which is shared state, so changing it affects the calls that
 * follow. A new Installation is made for each test and disposed of after it.
 */
using Quenta.Content;
using Quenta.Foundation;
using static Quenta.Tests.Content.Items;

namespace Quenta.Tests.Content;

public sealed class APIClientTests : IDisposable
{
    private const string Melody = "song.7.annotation.0";
    private const string Rhythm = "song.7.annotation.1";

    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Song_85_replaces_a_missing_item()
    {
        var client = Catalogue(Item("song.85.annotation.0"));
        var copy = client.GetAnnotationById("song.99999.annotation.1");
        // The replacement answers to the requested id but shares its content with song 85. Only
        // GetAnnotationById replaces; FindAnnotationById returns null, and the drill info is
        // empty.
        Assert.Equal("song.99999.annotation.1", copy.Id);
        Assert.Same(client.allAnnotationsMap["song.85.annotation.0"].Inline, copy.Inline);
        Assert.Null(client.FindAnnotationById("song.99999.annotation.1"));
        Assert.Empty(client.GetAnnotationInfo("song.99999.annotation.1").drills);
    }

    [Fact]
    public void Progress_is_added_to_copies_unless_the_original_is_requested()
    {
        var client = Catalogue(Item(Melody, 2));
        Score(new() { id = Melody, practice = 100 });
        Assert.Equal(100, client.GetAnnotationById(Melody).UserPlayScore);
        Assert.Equal(0, client.GetAnnotationById(Melody, raw: true).UserPlayScore);
        // This must be checked before the original is requested, because that request writes the
        // progress into the catalogue's own object.
        Assert.Equal(0, client.allAnnotationsMap[Melody].UserPlayScore);
        Assert.Same(client.allAnnotationsMap[Melody], client.GetAnnotationById(Melody, original: true));
        Assert.Equal(100, client.allAnnotationsMap[Melody].UserPlayScore);
    }

    [Fact]
    public void Overall_progress_depends_on_the_piece_or_its_drills()
    {
        var client = Catalogue([.. Item(Melody, 3), .. Item(Rhythm, 1), .. Item("song.8.annotation.0")]);
        Assert.Equal(40, client.GetAnnotationById("song.8.annotation.0").UserBestOverallScore);

        Score(new() { id = Melody + ".drill.0", mem = 100 });
        Score(new() { id = Melody, practice = 20 });
        var item = client.GetAnnotationById(Melody);
        // The piece's own result of 20 counts here, and the finished drill does not change it.
        Assert.Equal((20, true), (item.UserBestOverallScore, item.HasRhythmChords));

        client.drillsOnlyAnnotationIdMap.Add(Melody);
        // Now only the drills count: one of three is at 100, and 100 / 3 without the fraction is
        // 33.
        Assert.Equal(33, client.GetAnnotationById(Melody).UserBestOverallScore);
    }

    [Fact]
    public void Drills_count_up_to_the_last_completed_one()
    {
        var client = Catalogue([.. Item(Melody, 3), Music("song.1.annotation.0", "guitar", "0", "song.2.annotation.0")]);
        Score(new() { id = Melody + ".drill.0", play = 100 });
        Score(new() { id = Melody + ".drill.2", memp = 100, insp = 100 });
        var info = client.GetAnnotationInfo(Melody);
        // Drill 1 has no result, but drill 2 is completed and is the third in the row, so 3 are
        // counted.
        Assert.Equal((3, 0, 2), (info.CompletedDrills(), info.CompletedSpeedDrills(), info.IndexOfDrill(Melody + ".drill.2")));
        Assert.False(info.CompletedFinalDrill());
        // This piece names song.2.annotation.0, which is not in the catalogue, so it is left out
        // of the drills.
        Assert.Empty(client.GetAnnotationInfo("song.1.annotation.0").drills);

        GameInfo.Choose(new Choice { Mode = GameMode.Memory });
        // The info was fetched before the mode was chosen, so the count must read the current mode
        // when it is called.
        Assert.Equal(3, info.CompletedDrillsForCurrentGameMode());
        // Asked one by one, the drills before the completed one are not filled in.
        Assert.Equal([false, false, true], info.drills.Select(drill => drill.IsCompletedIn(GameMode.Insanity)));
    }

    [Fact]
    public void Songs_are_listed_for_the_current_instrument()
    {
        Song Titled(string name, params Annotation[] items) => new() { DisplayName = name, Annotations = [.. items] };
        var client = Catalogue([],
            Titled("Both", Music(Melody, "guitar,real-piano", "0"), Music("song.8.annotation.0", "virtual-piano", "0")),
            Titled("Tutorial 1", Music("song.9.annotation.0", "guitar", "0")),
            Titled("Empty"));

        // The tutorial is left out although it suits the guitar, and so is the song without
        // pieces.
        Assert.Equal("Both: song.7.annotation.0", List());
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        Assert.Equal("Both: song.7.annotation.0", List());
        // The same piano on the screen takes the virtual-piano piece instead of the real-piano
        // one.
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano, IsOnScreen: true);
        Assert.Equal("Both: song.8.annotation.0", List());

        string List() => string.Join("; ", client.ListSongs().Songs.Select(song => $"{song.DisplayName}: {string.Join(' ', song.Annotations.Select(item => item.Id))}"));
    }

    [Fact]
    public void A_song_is_the_same_object_on_every_request()
    {
        // The list keeps the same item objects for the catalogue and the song; a sequence read
        // twice could create them twice.
        var items = Item(Melody, 1).ToList();
        var client = Catalogue(items, new Song { DisplayName = "Song", Annotations = [new() { Id = "song.6.annotation.0" }, items[0]] });
        var song = client.GetSongByAnnotationId(Melody)!;
        // song.6.annotation.0 is not in the catalogue, so only one of the song's two pieces
        // remains.
        Assert.Equal(("Song", 1, 0), (song.DisplayName, song.Annotations.Count, song.Annotations[0].UserPlayScore));
        Score(new() { id = Melody, play = 70 });
        Assert.Same(song, client.GetSongByAnnotationId(Melody));
        // The song fetched before the score was stored shows the new score too, as the second
        // request updates the same object.
        Assert.Equal(70, song.Annotations[0].UserPlayScore);
        Assert.Null(client.GetSongByAnnotationId("song.5.annotation.0"));
    }

    [Fact]
    public void The_virtual_guitar_skips_what_it_cannot_play()
    {
        var client = Catalogue([Music(Melody, "guitar", "1 12", Melody + ".drill.0")], new Song { Annotations = [Music(Melody, "guitar", "1 12", Melody + ".drill.0")] });
        Assert.True(client.ListSongs().Songs[0].Annotations[0].Available);
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        Assert.False(client.ListSongs().Songs[0].Annotations[0].Available);
        // The instrument limits only the list; a piece requested by its id stays available.
        Assert.True(client.GetAnnotationById(Melody).Available);
    }

    [Theory]
    [InlineData(Melody + ".drill.3", Melody + ".drill.3.backing.1", Melody + ".drill.3.backing.2", Melody)]
    [InlineData(Melody, Rhythm, "song.7.annotation.2", Melody)]
    public void Ids_lead_to_other_tracks(string id, string rhythm, string drums, string item)
    {
        // A drill gets its tracks by adding .backing.1 and .backing.2 to its id, while a piece has
        // its last number replaced by 1 or 2.
        Assert.Equal((rhythm, drums, item), (APIClient.getRhythmTrackId(id), APIClient.getDrumTrackId(id), APIClient.GetParentAnnotaionIdFromDrillAnnotationId(id)));
        var client = Catalogue(Item(drums));
        // The catalogue holds the drum track only, so the answers depend on what is there and not
        // on the id alone.
        Assert.Equal((false, true), (client.hasRhythmTrack(id), client.hasDrumTrack(id)));
    }

    [Fact]
    public void Items_have_names()
    {
        var named = Music(Melody, "guitar", "0");
        var unnamed = new Annotation { Id = "song.8.annotation.0", DisplyName = "old_song_melody.mscx", Difficulty = 4 };
        var client = Catalogue([named, unnamed]);
        Assert.Equal("Name of " + Melody, client.getAnnotationName(Melody + ".drill.1"));
        // Without a proper name, one is made from the file name: the extension and the last word
        // go, and the other words get capitals.
        Assert.Equal("Old Song", client.getAnnotationName("song.8.annotation.0"));
        Assert.Equal(4, client.getLevelByAnnotationId("song.8.annotation.0.drill.2"));
        // An unknown piece gives an empty name and level 0 instead of an exception, while song 564
        // has a name without being in the catalogue.
        Assert.Equal(("", 0), (client.getAnnotationName("song.9.annotation.0"), client.getLevelByAnnotationId("song.9.annotation.0")));
        Assert.StartsWith("How to play", client.getAnnotationName("song.564.annotation.0"));
    }

    private static void Score(AnnotationScore score) => VadPlayerPrefs.PatchAnnotationScore(score, AnnotationScoreType.None);
}
