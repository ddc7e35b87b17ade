using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

public static class Audio
{
    /// <summary>The A string is heard, 12 cents too high.</summary>
    public static View Tuner()
    {
        var samples = new float[4 * AudioController.sampleRate];
        for (var i = 0; i < 8; i++) GuitarSound.Pluck(samples.AsSpan(i * samples.Length / 8, samples.Length / 8), 45.1, .2f, AudioController.sampleRate);
        Device.Microphone = new ScriptedMicrophone(samples);
        return new TunerController();
    }

    public static View TunerInTheFirstRun()
    {
        Device.Microphone = new ScriptedMicrophone([]);
        TutorialInfo.isShowingTutorial = true;
        var tuner = new TunerController();
        TutorialInfo.isShowingTutorial = false;
        return tuner;
    }
}
