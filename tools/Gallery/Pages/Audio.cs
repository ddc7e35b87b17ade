/*
 * Opens the audio tools as gallery pages, with scripted sound in place of a real microphone. The
 * tuner and microphone pages set the shared Device.Microphone before they build their controller,
 * and leave it set afterwards.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

public static class Audio
{
    /// <summary>The microphone hears the A string, 12 cents sharp.</summary>
    public static View Tuner() => Hearing(45.1);

    public static View TunerAtTheRightPitch() => Hearing(54.98);

    /// <summary>An E major chord as the detector hears it.</summary>
    public static View MicTest()
    {
        Device.Microphone = new ScriptedMicrophone(GuitarSound.Record([(1.5, [40, 47, 52, 56, 59, 64])], ring: 3));
        return new MicTestController();
    }

    public static View LatencyTest() => Popups.Open(new TimingTest(), test =>
    {
        test.ShowAnimated();
        test.Begin();
    });

    public static View TunerInTheFirstRun()
    {
        Device.Microphone = new ScriptedMicrophone([]);
        TutorialInfo.StartedShowingTutorial();
        // Only the constructor runs between the start and the reset of the tutorial, so the tuner
        // is built in the first-run state, and the reset comes before anyone receives the view.
        var tuner = new TunerController();
        TutorialInfo.ResetTutorial();
        return tuner;
    }

    private static TunerController Hearing(double pitch)
    {
        var samples = new float[4 * AudioController.sampleRate];
        // Fills four seconds with eight plucks of the same pitch, half a second each.
        for (var i = 0; i < 8; i++) GuitarSound.Pluck(samples.AsSpan(i * samples.Length / 8, samples.Length / 8), pitch, .2f, AudioController.sampleRate);
        Device.Microphone = new ScriptedMicrophone(samples);
        return new TunerController();
    }
}
