/*
 * Each step compares the device volume with two thresholds and shows the result as advice and a
 * coloured bar. Separately, it plays three notes in turn, one a second, at any volume. The page
 * doesn't call Pass itself and leaves the button at Next.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Plays a note every second until the player can hear it.</summary>
public sealed class LearnVolumePage : LearnPage
{
    private const float Loud = .5f;
    private const float Audible = .1f;
    /// <summary>
    /// Loudness of the notes themselves; unlike the two thresholds above, it isn't compared with
    /// the device volume.
    /// </summary>
    private const float Volume = .2f;

    private static readonly int[] Pitches = [64, 68, 71];

    private readonly AudioSource _source;
    private readonly AudioClip?[] _notes = [.. Pitches.Select(pitch => Sounds.Read($"sounds/guitar/{pitch}.ogg"))];
    private readonly Label _advice = new("", Look.TypeHeading) { TextAlign = Align.Center };
    private readonly Tail _level = new() { Width = Look.SizePopupSmall, Height = Look.SizeMark };
    /// <summary>
    /// Starts at 0, so the first step that isn't paused plays at once.
    /// </summary>
    private double _nextNote;
    private int _count;

    public LearnVolumePage(LearnSlideVolume slide) : base(slide)
    {
        _source = Own(new AudioSource());
        Children =
        [
            new Stars(80, 90, 600),
            new Column
            {
                Anchor = Anchor.Middle, Gap = Look.SpaceSection, Align = Align.Center,
                Children = [new View { Width = Look.SizePopupSmall, Height = Look.SizePopupPicture, Children = [new SoundingSign(Icon.SpeakerHigh, Look.String) { Anchor = Anchor.Fill }] }, _level, _advice],
            },
        ];
    }

    protected override void OnStep()
    {
        var volume = AudioController.GetDeviceVolume();
        var (advice, tone) = volume > Loud ? (Localized.String("VOLUME_OK_DESCRIPTION", "Volume ok"), Look.Success)
            : volume > Audible ? (Localized.String("VOLUME_MID_DESCRIPTION", "Can you hear the note?\n<size=70%><color=grey>Increase your volume if you can't"), Look.Gold)
            : (Localized.String("VOLUME_LOW_DESCRIPTION", "Volume too low\n<size=70%>Increase your volume\n<color=grey>or you won't be able to hear\nthe notes you will be playing"), Look.Danger);
        _advice.Text = advice;
        if (_level.Tone != tone) _level.Tone = tone;
        // A negative volume gets the lowest advice above and an empty bar here.
        _level.Value = Math.Max(0, volume);
        // Pausing stops only the notes; advice and bar are already updated.
        if (isPaused || FrameTime.Now < _nextNote) return;
        _nextNote = FrameTime.Now + 1;
        // The count runs 0, 1, 2, 3, giving pitches 64, 68, 71, 64.
        _source.PlayOneShot(_notes[_count++ % _notes.Length], Volume);
    }
}
