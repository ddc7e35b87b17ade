using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>A large ear that lets a note sound when it is pressed, as the button does that it stands for.</summary>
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
