/*
 * Runs one command of the listening tool and returns its exit code: 0 when it is done, 1 for wrong
 * usage, an unreadable file or a microphone that stops. The first argument picks a branch of the
 * switch, and the local functions sort the other words into fonts, recordings and plain words by
 * ending and existence. A single recording and the live microphone both report through Print,
 * which uses the function chosen once before the switch. Results go to standard output, usage and
 * errors to standard error.
 */
using MeltySynth;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Listen;
using Quenta.Platform;

const string usage = """
    Usage: dotnet run --project tools/Listen -- ...
      FILE [--strongest]       the strikes heard in a recording (WAV, OGG, MP3): seconds and MIDI number;
                               or the strongest note of each window instead
      --live [--strongest]     the same from the microphone
      --show [FILE]            a window that shows what the detector makes of a recording, or of the microphone
      --survey FONT            how well the instruments of a General MIDI sound font are heard
      --game FONT... [TALK...] [guitar] [chords] [power] [piano] [octaves]
                               how much counts in the game of what was played, of what was left out, and of what
                               was something else; recordings of people who talk may join in
      --drill FONT... [TALK...] [guitar] [piano] [hands]
                               how often a drill that waits shows a wrong note, when there was one and when there was none
      --lesson [FONT...] [TALK...] [notes] [chords] [power] [ROW...]
                               how surely and quickly a lesson answers the right note or chord, and what else it takes
                               for it; who talks talks on television too; a row's name asks
                               for that row alone
      --trainer FONT...        whether the click after a right note costs the player the next one
      --learn FILE FONT...
                               writes how the game judges a pianist's hands, learned from pieces on these fonts
      --score FONT FILE...     how much counts of MusicXML files that a pianist plays right
      --fixtures FONT FOLDER   renders the recordings of the tests again
    """;

// Standard output contains only the results.
VadLogger.loggingEnabled = false;
// Print captures this variable, so it is set before a command can report a strike. The cast gives
// the conditional a type, since both sides are method groups.
var print = args.Contains("--strongest") ? Hearing.Strongest : (Func<double, DetectionOutput, IEnumerable<Strike>>)Hearing.Strikes;
try
{
    // The flag is dropped first, so it may stand before or after the command. Arguments that fit
    // no pattern end in the usage text, as --live does with one more word.
    switch (args.Where(word => word != "--strongest").ToArray())
    {
        case ["--live"]:
            return Live();
        case ["--show", .. var file]:
            // A single file takes the place of the microphone; with none or several, the real one
            // is used. This is set before the window runs the scene that listens.
            Device.Microphone = file is [var recording] ? ScriptedMicrophone.FromFile(recording) : new Recorder();
            using (var window = new Window("What is heard"))
            {
                window.Stage.Scenes.Add(new MicTestController());
                window.Run();
            }
            return 0;
        case ["--survey", var font]:
            Survey.Print(new SoundFont(font));
            return 0;
        case ["--game", .. var words]:
            // Words that name no existing file are passed on as choices, such as guitar. A
            // mistyped recording is therefore taken for a choice, while a mistyped font is still
            // opened and ends in the error below.
            GameSurvey.Print(Fonts(words), Talks(words), [.. words.Where(word => !File.Exists(word))]);
            return 0;
        case ["--drill", .. var words]:
            DrillSurvey.Print(Fonts(words), Talks(words), [.. words.Where(word => !File.Exists(word))]);
            return 0;
        case ["--lesson", .. var words]:
            LessonSurvey.Print(Fonts(words), Talks(words), [.. words.Where(word => !File.Exists(word))]);
            return 0;
        case ["--trainer", .. var words]:
            TrainerSurvey.Print(Fonts(words));
            return 0;
        case ["--learn", var file, .. var words]:
            VoterTraining.Write(file, HandExamples.Collect(Fonts(words)));
            return 0;
        case ["--score", var font, .. var files]:
            foreach (var file in files) ScoreSurvey.Print(new SoundFont(font), file);
            return 0;
        case ["--fixtures", var font, var folder]:
            Fixtures.Write(new SoundFont(font), folder);
            return 0;
        // The guard keeps an unknown option from being opened as a file.
        case [var file] when !file.StartsWith('-'):
            Hearing.Play(Sounds.Decode(File.OpenRead(file), file), Print);
            return 0;
        default:
            Console.Error.WriteLine(usage);
            return 1;
    }
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}

SoundFont[] Fonts(string[] words) => [.. words.Where(IsFont).Select(font => new SoundFont(font))];

AudioClip[] Talks(string[] words) => [.. words.Where(word => !IsFont(word) && File.Exists(word)).Select(file => Sounds.Decode(File.OpenRead(file), file))];

// Only the ending counts, in upper or lower case, so Piano.SF2 is a font whether or not it exists.
bool IsFont(string word) => word.EndsWith(".sf2", StringComparison.OrdinalIgnoreCase);

void Print(double now, DetectionOutput heard)
{
    foreach (var strike in print(now, heard)) Console.WriteLine(strike);
}

int Live()
{
    Device.Microphone = new Recorder();
    var controller = new AudioController { handleDetection = heard => Print(FrameTime.Real, heard) };
    controller.StartMicrophone(forced: true);
    // No window steps the controller here, so this loop does, with a short sleep to leave the
    // processor free. It ends only when the microphone no longer listens, so the result is 1 even
    // after a long session.
    while (AudioController.Microphone == MicrophoneState.Listening)
    {
        controller.StepMicrophone();
        Thread.Sleep(5);
    }
    Console.Error.WriteLine("There is no microphone to listen to.");
    return 1;
}
