/*
 * Turns a score into JSON in one pass. Text opens the document and makes a sheet for it, Measures
 * divides the onsets among the bars, PlayEvent writes one onset, and Tone writes one note. They
 * share a writer, so a method must close the objects and arrays it opens before it returns. Many
 * values are left out when they are zero, empty or false, and whoever reads the text has to fill
 * them in.
 */
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Quenta.Compiler;

/// <summary>Writes a score as the JSON text of one section with its measures.</summary>
internal sealed class Sheet
{
    private readonly Utf8JsonWriter _json;
    private readonly Score _score;
    private readonly bool _isPlayed;
    /// <summary>
    /// Counts the notes across measures. A new sheet starts at 0, so the ids in a text run 1, 2, 3.
    /// </summary>
    private int _written;

    private Sheet(Utf8JsonWriter json, Score score, bool isPlayed) => (_json, _score, _isPlayed) = (json, score, isPlayed);

    /// <param name="isPlayed">False for accompaniment, whose notes need no ids.</param>
    public static string Text(Score score, bool isPlayed)
    {
        using var buffer = new MemoryStream();
        // The writer must be disposed before the buffer is read, since it may hold back text until
        // then. The relaxed encoder keeps characters such as é or + as they are instead of
        // escaping them.
        using (var json = new Utf8JsonWriter(buffer, new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            json.WriteStartObject();
            json.WriteStartArray("Rehearsals");
            json.WriteStartObject();
            json.WriteString("Name", score.Section);
            new Sheet(json, score, isPlayed).Measures();
            json.WriteEndObject();
            json.WriteEndArray();
            json.WriteEndObject();
        }
        // GetBuffer returns the whole array, which can be longer than what was written, so the
        // length limits it.
        return Encoding.UTF8.GetString(buffer.GetBuffer(), 0, (int)buffer.Length);
    }

    private void Measures()
    {
        // A lookup gives an empty sequence for a bar without onsets, so that measure is still
        // written, with no events. With four quarters to a bar, an onset five quarters in falls in
        // bar 1, one quarter after its start.
        var bars = _score.Onsets.ToLookup(onset => onset.At / _score.Meter.Bar);
        _json.WriteStartArray("Measures");
        for (var bar = 0; bar < _score.Bars; bar++)
        {
            _json.WriteStartObject();
            _json.WriteNumber("Number", bar + 1);
            _json.WriteNumber("Beats", _score.Meter.Beats);
            _json.WriteNumber("BeatType", _score.Meter.BeatType);
            _json.WriteNumber("Tempo", _score.Tempo);
            _json.WriteNumber("Divisions", Score.Quarter);
            _json.WriteStartArray("Voices");
            _json.WriteStartObject();
            _json.WriteStartArray("PlayEvents");
            foreach (var onset in bars[bar]) PlayEvent(onset, onset.At - bar * _score.Meter.Bar);
            _json.WriteEndArray();
            _json.WriteEndObject();
            _json.WriteEndArray();
            _json.WriteEndObject();
        }
        _json.WriteEndArray();
    }

    private void PlayEvent(Onset onset, int offset)
    {
        _json.WriteStartObject();
        if (offset > 0) _json.WriteNumber("Offset", offset);
        // The pattern names the same properties as the block below. One added only there would be
        // lost whenever the others have their defaults.
        if (onset is not { Chord: "", Mute: Mute.None, Accent: false, PedalDown: false, PedalUp: false })
        {
            _json.WriteStartObject("Harmony");
            if (onset.Chord != "") _json.WriteString("Chord", onset.Chord);
            if (onset.Mute != Mute.None) _json.WriteNumber("Mute", (int)onset.Mute);
            if (onset.Accent) _json.WriteNumber("Accent", 1);
            if (onset.PedalDown) _json.WriteBoolean("PedalDown", true);
            if (onset.PedalUp) _json.WriteBoolean("PedalUp", true);
            _json.WriteEndObject();
        }
        _json.WriteStartArray("Notes");
        // One arrow per chord, on the string where the stroke begins.
        for (var i = 0; i < onset.Notes.Count; i++)
            Tone(onset.Notes[i], i == (onset.Stroke == Stroke.Up ? onset.Notes.Count - 1 : 0) ? onset.Stroke : Stroke.None);
        _json.WriteEndArray();
        _json.WriteEndObject();
    }

    private void Tone(Note note, Stroke stroke)
    {
        _json.WriteStartObject();
        if (_isPlayed) _json.WriteString("Id", $"{++_written}");
        _json.WriteStartObject("Pitch");
        _json.WriteNumber("PitchNumber", note.Pitch);
        _json.WriteEndObject();
        // String numbers are written from 0: string 2 becomes 1, and string 1 is left out like the
        // other zeros.
        _json.WriteStartObject("Technical");
        // Zeros are left out to keep the files small.
        if (note.String > 1) _json.WriteNumber("StringNumber", note.String - 1);
        if (note.Fret > 0) _json.WriteNumber("Fret", note.Fret);
        if (note.Finger > 0) _json.WriteString("Finger", $"{note.Finger}");
        if (note.Pluck != 0) _json.WriteString("RhFinger", $"{note.Pluck}");
        // The program plays all drums equally loud.
        if (note.Velocity > 0 && (note.String > 0 || note.Hand > 0)) _json.WriteNumber("Velocity", note.Velocity);
        if (stroke != Stroke.None) _json.WriteNumber("StrokeDirection", (int)stroke);
        if (note.Hand > 0) _json.WriteNumber("HandNumber", note.Hand);
        _json.WriteEndObject();
        // In ticks, of which Divisions make a quarter note.
        _json.WriteNumber("Duration", note.Length);
        _json.WriteEndObject();
    }
}
