/*
 * Plays or measures finished pieces with "--mix" and "--loudness", or else renders the recordings
 * that Mixdown reads. In rendering, a Player produces the samples, Studio.Finish trims and levels
 * them, and Ogg.Write encodes them below the "sounds" folder, all joined in Save. The backing
 * tracks come last and go to a folder of their own.
 */
using System.Globalization;
using MeltySynth;
using Quenta.Compiler;
using Quenta.Sounds;

// Both commands return here; other arguments fall through to the rendering below.
switch (args)
{
    case ["--mix", var sources, var recordings, var number, var path]:
        var played = new Mixdown(Path.Combine(recordings, "sounds")).Play(new Workshop(sources).Piece(int.Parse(number, CultureInfo.InvariantCulture)));
        Wave.Write(path, played);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Loudness.Of(played):0.0} LUFS, peak {Loudness.Peak(played):0.0} dB"));
        return 0;
    case ["--loudness", var sources, var recordings]:
        var mixdown = new Mixdown(Path.Combine(recordings, "sounds"));
        // Pieces are mixed in parallel, but AsOrdered keeps the printed lines in the order of the
        // pieces.
        foreach (var line in new Workshop(sources).MakeAll().Where(piece => piece.IsSong).AsParallel().AsOrdered().Select(piece => (piece, Mix: mixdown.Play(piece)))
            .Select(song => string.Create(CultureInfo.InvariantCulture, $"{Loudness.Of(song.Mix),6:0.0} LUFS {Loudness.Peak(song.Mix),6:0.0} dB  {song.piece.Number} {song.piece.Title}")))
            Console.WriteLine(line);
        return 0;
}

// Renders all sounds of the program from a General MIDI sound font.
if (args is not [var fontFile, var assets, var content] || !File.Exists(fontFile))
{
    // A font file that doesn't exist leads here too, not only a wrong number of arguments.
    Console.Error.WriteLine("""
        Quenta.Sounds FONT ASSETS CONTENT                  renders all sounds
        Quenta.Sounds --mix CONTENT ASSETS NUMBER FILE     plays a piece into a WAV file
        Quenta.Sounds --loudness CONTENT ASSETS            measures all songs
        """);
    return 2;
}
var font = new SoundFont(fontFile);
var folder = Path.Combine(assets, "sounds");

// Program numbers count from zero, as in the MIDI message, so 0 is the first instrument.
Player steelGuitar = new(font, 25), nylonGuitar = new(font, 24), piano = new(font, 0);
Player celesta = new(font, 8), marimba = new(font, 12), harp = new(font, 46), mutedGuitar = new(font, 28);
var drumKit = new Player(font, 0, isDrumKit: true);

// One file per half step, named by its MIDI number.
Notes("guitar-melody", steelGuitar, 40, 100);
Notes("guitar", nylonGuitar, 40, 100);
Notes("piano", piano, 21, 108);

string[] drums =
[
    "AcousticBassDrum", "BassDrum", "SideStick", "AcousticSnare", "Clap", "ElectricSnare", "LowFloorTom", "ClosedHiHat", "HighFloorTom",
    "PedalHiHat", "LowTom", "OpenHiHat", "LowMidTom", "HiMidTom", "CrashCymbal1", "HighTom", "RideCymbal1", "ChineseCymbal", "RideBell",
    "Tambourine", "SplashCymbal", "Cowbell", "CrashCymbal2", "", "RideCymbal2", "", "", "", "OpenHiConga", "LowConga",
];
// This loop must run before the next one, which overwrites three of its files. ElectricSnare is
// first rendered from key 40, then replaced by key 38 at velocity 55 with a loudness of 0.16 *
// 0.45 = 0.072.
for (var i = 0; i < drums.Length; i++)
    if (drums[i] != "") Save("drums/" + drums[i], drumKit.Play(2.5, new Key(0, 35 + i, 2.5, 110)));
// Soft strokes on three of the drums, in place of drums that no groove uses.
foreach (var (name, key) in new[] { ("AcousticBassDrum", 36), ("ElectricSnare", 38), ("HighFloorTom", 41) })
    Save("drums/" + name, drumKit.Play(2.5, new Key(0, key, 2.5, 55)), Studio.Notes * 0.45f);

// A mean level can't exceed the peak, so with a target of 1 Studio.Finish always scales by its
// peak limit of 0.95.
Save("metronome-first", Click(3700), Studio.Loudest);
Save("metronome", Click(2900), Studio.Loudest);
Save("palm-mute", mutedGuitar.Play(0.25, new Key(0, 40, 0.08, 120), new Key(0, 47, 0.08, 120)));

Effect("tick", marimba.Play(0.3, new Key(0, 84, 0.3)));
Effect("wrong", marimba.Play(0.6, new Key(0, 52, 0.5), new Key(0.09, 46, 0.5)));
Effect("success", celesta.Play(1, Run(0.08, 79, 84)));
Effect("star", celesta.Play(1.2, Run(0.05, 83, 88, 95)));
Effect("streak", marimba.Play(1.2, Run(0.06, 67, 69, 72, 74, 76, 79, 84)));
// The harp notes start at 0, 0.09, 0.18 and 0.27 seconds, so the celesta at 0.36 continues the run
// in step.
Effect("complete", Studio.Mix(harp.Play(2, Run(0.09, 67, 72, 76, 79)), celesta.Play(2, new Key(0.36, 84, 1.5))));
Effect("goal", Studio.Mix(harp.Play(3, Run(0.07, 60, 64, 67, 72, 76, 79, 84)), celesta.Play(3, new(0.5, 91, 2), new(0.8, 96, 2))));
Effect("level-up", Studio.Mix(
    steelGuitar.Play(3.5, [.. Strum(0, 41, 48, 53, 57, 60, 65), .. Strum(0.5, 43, 50, 55, 59, 62, 67), .. Strum(1, 48, 52, 55, 60, 64, 72)]),
    celesta.Play(3.5, [new(1.1, 84, 2), new(1.2, 88, 2), new(1.3, 91, 2)])));

new BackingTracks(new(font, new(Path.Combine(content, "grooves.txt"))), new(content)).Write(Path.Combine(assets, "guitar/bg_music"));
return 0;

// A note rings for up to three seconds, and then fades out.
void Notes(string name, Player player, int from, int to) =>
    Parallel.For(from, to + 1, pitch => Save($"{name}/{pitch}", player.Play(3.3, new Key(0, pitch, 3.3, 90))));

void Effect(string name, float[] samples) => Save("effects/" + name, samples, Studio.Effects);

void Save(string name, float[] samples, float loudness = Studio.Notes) =>
    Ogg.Write(Path.Combine(folder, name + ".ogg"), Studio.Finish(samples, loudness));

// A small wood block: high enough to stand out from the music, and with a dense sound, because longer sounds seem louder.
static float[] Click(double hertz) => [.. Enumerable.Range(0, Player.Rate / 5).Select(i => i / (double)Player.Rate).Select(time =>
    (float)((Math.Sin(Math.Tau * hertz * time) + 0.3 * Math.Sin(Math.Tau * 2.76 * hertz * time) * Math.Exp(-time / 0.004)) * Math.Min(1, Math.Exp((0.02 - time) / 0.012))))];

// Notes start one step apart and are held for 3 seconds, so they overlap, and the length of the
// rendering cuts them off.
static Key[] Run(double step, params int[] pitches) => [.. pitches.Select((pitch, i) => new Key(i * step, pitch, 3))];

// Strings follow each other by 18 milliseconds. A chord's notes last 0.48 seconds, just under the
// half second between chords, but 2.48 for the chord at 1, which ends the sequence.
static Key[] Strum(double at, params int[] pitches) => [.. pitches.Select((pitch, i) => new Key(at + i * 0.018, pitch, 0.48 + (at == 1 ? 2 : 0)))];
