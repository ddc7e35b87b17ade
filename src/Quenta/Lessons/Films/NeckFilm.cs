using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>A close-up of the neck, with the hands that play on it.</summary>
internal sealed class NeckFilm(FilmScore score, AudioClip sound) : DrawnFilm(sound)
{
    /// <summary>The hand arrives this many seconds before the note.</summary>
    private const double Lead = .4;
    private const float Closest = 1.35f;

    /// <summary>The smallest zoom. Below it, the neck would be small and its end in sight, so the neck follows the hand instead.</summary>
    private const float Farthest = .7f;

    /// <summary>Throughout the film, the neck slowly moves by this many pixels.</summary>
    private const float Drift = 20;
    private const float HandRoom = 178;
    private const float PlectrumRoom = 80;
    private const float FingersRoom = 130;

    private LearnGuitarArea _neck = null!;
    private View _camera = null!;
    private int _shown = -1;

    public override void Show(double second)
    {
        _ = Picture;
        var index = 0;
        while (index + 1 < score.Strokes.Count && ArrivalAt(index + 1) <= second) index++;
        if (index != _shown) _neck.Show(PictureOf(index), isInstant: _shown < 0);
        _shown = index;
        _neck.Since = (float)(second - score.Strokes[index].At);
        // Move by whole pixels, so that cached layers are only painted once.
        _camera.Offset = new(-MathF.Round(Drift * (float)second / Length), 0);
    }

    protected override View MakeScene()
    {
        var notes = score.Strokes.SelectMany(stroke => stroke.Notes).Select(note => note.Note).ToList();
        int lowest = notes.Min(note => note.fret), highest = Math.Max(4, notes.Max(note => note.fret));
        // Zoom in as far as possible with all frets and strings in sight.
        var plan = new NeckPlan(0, HandRoom);
        float left = lowest <= 1 ? -96 - Drift : plan.WireOf(lowest - 2), right = plan.WireOf(highest) + 90, foot = plan.LineOf(notes.Max(note => note.stringNumber)) + NeckPlan.RoomBelow;
        float zoom = Math.Min(Closest, High / foot), whole = Wide / (right - left);
        if (whole > Farthest) zoom = Math.Min(zoom, whole);
        _neck = new LearnGuitarArea(plan with { Nut = -left, Bottom = High / zoom }, hasStringNumbers: false) { Edge = Wide / zoom - Drift, PickX = Wide / zoom - (score.Strokes.Any(stroke => stroke.Notes[0].Note.rhFinger != RightHand.None) ? FingersRoom : PlectrumRoom) };
        return _camera = new View { Width = Stage.DesignSize.Width, Height = Stage.DesignSize.Height, Origin = default, Scale = new(zoom), Overflow = Wide, Children = [_neck] };
    }

    /// <summary>Between fast notes, the hand moves on halfway, so that each note is shown while it sounds.</summary>
    private double ArrivalAt(int index) => Math.Max(score.Strokes[index].At - Lead, (score.Strokes[index - 1].At + score.Strokes[index].At) / 2);

    private NeckPicture PictureOf(int index)
    {
        var stroke = score.Strokes[index];
        var notes = stroke.Notes.Select(note => note.Note).ToList();
        var held = score.Strokes.Take(index).SelectMany((earlier, i) => earlier.Notes.Where(note => note.IsHeld && score.EndOf(i, note, isPiano: false) > stroke.At)).Select(note => note.Note);
        var step = new PlayStep(notes, HandPosition: StepReader.HandPositionOf(notes)) { Shape = [.. held] };
        var picture = NeckPictures.Of([], step, null, new LearnGuitarConfig(), hasHand: true) with { IsAccented = stroke.IsAccented };
        return stroke.Direction == StrokeDirection.None ? picture : picture with { Stroke = stroke.Direction };
    }
}
