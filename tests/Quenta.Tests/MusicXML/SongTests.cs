using Quenta.MusicXML;

namespace Quenta.Tests.MusicXML;

public class SongTests
{
    [Fact]
    public void Tablature_and_chords_are_read()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, """
            <!DOCTYPE score-partwise PUBLIC "-//Recordare//DTD MusicXML 3.1 Partwise//EN" "http://www.musicxml.org/dtds/partwise.dtd">
            <score-partwise><part><measure number="1">
              <attributes><divisions>2</divisions><time><beats>3</beats><beat-type>4</beat-type></time></attributes>
              <direction><sound tempo="90.5"/></direction>
              <harmony><root><root-step>A</root-step></root><kind text="m7">minor-seventh</kind></harmony>
              <note><rest/><duration>2</duration></note>
              <note><duration>4</duration><notations><technical><string>5</string><fret>0</fret></technical></notations></note>
              <note><chord/><duration>4</duration><notations><technical><string>4</string><fret>2</fret></technical></notations></note>
              <backup><duration>6</duration></backup>
              <note><duration>6</duration><notations><technical><string>6</string><fret>3</fret></technical></notations></note>
            </measure></part></score-partwise>
            """);
        var song = new Song(file);
        File.Delete(file);
        Assert.Equal((90, 3, 4, 2), (song.tempo, song.beats, song.beatType, song.divisions));
        Assert.Equal([new(2, 4, 0, 5), new(2, 4, 2, 4), new(0, 6, 3, 6)], song.measures[0].notes);
        Assert.Equal([new(0, "Am7")], song.measures[0].chords);
    }
}
