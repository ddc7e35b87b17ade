/*
 * Collects the events of all parts with absolute times, sorts them into a single track and writes
 * them with the time between neighbours. The melody is on channel 0, the rhythm on 1 and the drums
 * on 9, and the melody's tempo holds for all of them. The track is built in memory first, because
 * its size comes before its data.
 */
using System.Buffers.Binary;
using System.Text;

namespace Quenta.Compiler;

/// <summary>Writes a piece as a MIDI file to listen to.</summary>
public static class Midi
{
    private const byte SteelGuitar = 25;
    private const byte NylonGuitar = 24;
    private const byte Piano = 0;
    private const int Drums = 9;

    public static void Write(Piece piece, Stream file)
    {
        var isGuitar = piece.Instrument == "guitar";
        // The tempo is in microseconds per quarter, in three bytes: 120 beats a minute give
        // 500,000. The sort is stable, so these events stay ahead of the first notes.
        var events = new List<(int At, byte[] Data)>
        {
            (0, [0xFF, 0x51, 3, .. Number(60_000_000 / piece.Melody.Score.Tempo)[1..]]),
            (0, [0xC0, isGuitar ? SteelGuitar : Piano]),
            (0, [0xC1, isGuitar ? NylonGuitar : Piano]),
        };
        Play(0, piece.Melody.Score);
        if (piece.Rhythm is { } rhythm) Play(1, rhythm.Score);
        if (piece.Drums is { } drums) Play(Drums, drums);

        var track = new List<byte>();
        var now = 0;
        // A key must be released before it is pressed again.
        foreach (var (at, data) in events.OrderBy(one => one.At).ThenByDescending(one => one.Data[0] >> 4 == 8))
        {
            track.AddRange([.. Wait(at - now), .. data]);
            now = at;
        }
        track.AddRange([0, 0xFF, 0x2F, 0]);
        file.Write([.. Encoding.ASCII.GetBytes("MThd"), .. Number(6), 0, 0, 0, 1, .. Number(Score.Quarter)[2..], .. Encoding.ASCII.GetBytes("MTrk"), .. Number(track.Count), .. track]);

        void Play(int channel, Score score)
        {
            foreach (var onset in score.Onsets.Where(onset => onset.Mute != Mute.Dead))
                foreach (var note in onset.Notes)
                {
                    // A velocity of 0 would mean a release in MIDI, so notes without one get 70.
                    events.Add((onset.At, [(byte)(0x90 | channel), (byte)note.Pitch, (byte)(note.Velocity > 0 ? note.Velocity : 70)]));
                    events.Add((onset.At + note.Length, [(byte)(0x80 | channel), (byte)note.Pitch, 0]));
                }
        }
    }

    /// <summary>
    /// MIDI stores the highest byte first; callers cut off leading bytes for shorter fields.
    /// </summary>
    private static byte[] Number(int value)
    {
        var bytes = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, value);
        return bytes;
    }

    // Seven bits per byte; all bytes except the last one have the eighth bit set.
    private static IEnumerable<byte> Wait(int ticks) => ticks < 128 ? [(byte)ticks] : [.. Wait(ticks >> 7).Select(part => (byte)(part | 128)), (byte)(ticks & 127)];
}
