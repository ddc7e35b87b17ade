using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>Mixes the sound of a drawn film into one clip, so that its notes stay in time with each other.</summary>
internal static class FilmSound
{
    private const int Rate = 44100;

    /// <summary>
    /// The level of the loudest quarter of a second. It matches the teacher's voice, which follows, whether one string sounds or all.
    /// </summary>
    private const double Volume = .2;

    private const float Peak = .95f;
    private const double Fade = .06;

    /// <summary>The loudness of unaccented notes, relative to an accent.</summary>
    private const float Unaccented = .45f;

    public static AudioClip Mix(FilmScore score, bool isPiano)
    {
        var mix = new float[(int)(score.Length * Rate)];
        var hasAccents = score.Strokes.Any(stroke => stroke.IsAccented);
        var samples = score.Strokes.SelectMany(stroke => stroke.Notes).Select(note => PathOf(note, isPiano)).Distinct().ToDictionary(path => path, Sounds.Read);
        for (var i = 0; i < score.Strokes.Count; i++)
            foreach (var note in score.Strokes[i].Notes)
                Add(mix, samples[PathOf(note, isPiano)], score.Strokes[i].At, score.EndOf(i, note, isPiano), 0, hasAccents && !score.Strokes[i].IsAccented ? Unaccented : 1);
        return Finish(mix);
    }

    /// <summary>Plucks one string several times, each time at a different pitch.</summary>
    /// <param name="plucks">Seconds, and the distance from the right pitch in cents.</param>
    public static AudioClip Mix(int pitch, IReadOnlyList<(double At, double Cents)> plucks, double length)
    {
        var mix = new float[(int)(length * Rate)];
        var sample = Sounds.Read($"sounds/guitar/{pitch}.ogg");
        for (var i = 0; i < plucks.Count; i++)
            Add(mix, sample, plucks[i].At, i + 1 < plucks.Count ? plucks[i + 1].At : length, plucks[i].Cents);
        return Finish(mix);
    }

    private static AudioClip Finish(float[] mix)
    {
        var loudest = mix.Chunk(Rate / 4).Max(moment => Math.Sqrt(moment.Sum(sample => (double)sample * sample) / moment.Length));
        var gain = (float)Math.Min(Volume / Math.Max(loudest, 1e-6), Peak / Math.Max(mix.Max(Math.Abs), 1e-6f));
        for (var i = 0; i < mix.Length; i++) mix[i] *= gain;
        return new AudioClip(mix, 1, Rate, "film");
    }

    private static string PathOf(FilmNote note, bool isPiano) =>
        note.Mute == 2 ? "sounds/palm-mute.ogg" : $"sounds/{(isPiano ? "piano" : "guitar")}/{note.Note.pitchNumber}.ogg";

    private static void Add(float[] mix, AudioClip? clip, double at, double end, double cents, float loudness = 1)
    {
        if (clip is null) return;
        var samples = clip.Samples;
        var speed = Math.Pow(2, cents / 1200) * clip.Rate / Rate;
        int start = (int)(at * Rate), length = Math.Min((int)((end - at) * Rate), mix.Length - start);
        var fade = Fade * Rate;
        for (var i = 0; i < length; i++)
        {
            var place = i * speed;
            var frame = (int)place;
            if ((frame + 2) * clip.Channels > samples.Length) return;
            var (now, next) = (samples[frame * clip.Channels], samples[(frame + 1) * clip.Channels]);
            mix[start + i] += loudness * (float)Math.Min(1, (length - i) / fade) * (now + (next - now) * (float)(place - frame));
        }
    }
}
