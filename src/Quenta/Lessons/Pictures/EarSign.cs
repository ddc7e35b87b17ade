using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>A large ear that plays a note when it is clicked, like the button that it explains.</summary>
internal sealed class EarSign : Button
{
    private const int Note = 52;

    private readonly NoteSounds _sounds;

    public EarSign()
    {
        Name = "Ear";
        Anchor = Anchor.Middle;
        FocusRadius = Look.RadiusCard;
        _sounds = Own(new NoteSounds());
        Children = [new ShiningIcon(Icon.Ear, Look.LightWarm)];
    }

    protected override void OnClick() => _sounds.Play(Note);
}
