/*
 * Offers the songs of the current instrument, and single songs by the id of an item. SetSongs
 * replaces the shared state in one go: the full list, the index from item id to song, and the
 * songs already asked for. Both lookups work on clones, to which AddUserDataToSong adds the
 * player's progress.
 */
using Quenta.Foundation;

namespace Quenta.Content;

public sealed partial class APIClient
{
    private readonly Dictionary<string, Song> _songs = [];
    private readonly Dictionary<string, Song> _askedFor = [];

    public ListSongsResponse listSongsResponse { get; private set; } = new();

    /// <summary>
    /// The song that contains an item, with only this item; null if there is none. Every request returns the same object, with the
    /// latest progress.
    /// </summary>
    public Song? GetSongByAnnotationId(string annotationId)
    {
        if (_askedFor.TryGetValue(annotationId, out var known)) return AddUserDataToSong(known, filterPlayModeSongs: false);
        if (!_songs.TryGetValue(annotationId, out var listed)) return null;
        var song = listed.Clone();
        // Gives the clone a new list instead of removing items, so the listed song keeps its
        // others.
        song.Annotations = [GetAnnotationById(annotationId)];
        _askedFor[annotationId] = song;
        return AddUserDataToSong(song, filterPlayModeSongs: true);
    }

    /// <summary>The songs that the current instrument can play.</summary>
    public ListSongsResponse ListSongs()
    {
        // Guitar is tested first, so the virtual piano mode matters only for other instruments.
        var instrument = GameInfo.currentInstrument switch
        {
            Instrument.Guitar => "guitar",
            _ when GameInfo.isVirtualPianoMode => "virtual-piano",
            _ => "real-piano",
        };
        var response = new ListSongsResponse();
        foreach (var song in listSongsResponse.Songs.Where(song => song.Annotations.Count > 0 && !IsTutorial(song)).Select(song => song.Clone()))
        {
            song.Annotations.RemoveAll(annotation => !annotation.Inline.Instrument.Contains(instrument));
            response.Songs.Add(AddUserDataToSong(song, filterPlayModeSongs: true));
        }
        return response;
    }

    /// <summary>
    /// Contains respects case: "Tutorial 1" matches, "tutorial 1" doesn't.
    /// </summary>
    private static bool IsTutorial(Song song) => song.DisplayName.Contains("Tutorial") || song.DisplayName.Contains("Вводный курс");

    private void SetSongs(ListSongsResponse songs)
    {
        listSongsResponse = songs;
        // These songs were cloned from the former list and would otherwise still be returned.
        _askedFor.Clear();
        _songs.Clear();
        foreach (var song in songs.Songs)
            foreach (var annotation in song.Annotations)
                _songs.TryAdd(annotation.Id, song);
    }
}
