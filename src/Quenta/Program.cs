using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Startup;
using Quenta.Tester;
using Quenta.Tutorial;
using Quenta.Ui;

// quenta [--instrument NAME] [--play PIECE] [--listen FILE] [--script FILE] [--tester] [--check]
//   --instrument  chooses the player's instrument from now on: guitar, piano, screen-guitar or screen-piano
//   --play        starts with a piece or a score, such as song.86 or "waltz.musicxml practice"
//   --listen      hears a sound file in place of the microphone
//   --script      plays back clicks and keys from a script; see WindowScript
//   --tester      adds the tester's menu
//   --check       lists the faults in the content, and ends
var script = Option("--script");
if (script is not null || args.Contains("--check")) ParentConsole.Attach();
if (args.Contains("--check")) return Check();
var isOpen = Device.Open("Quenta");
// A player who has just closed the program may start it again before it has ended.
if (!isOpen && SecondStart.ShowRunningWindow(hasEnded: () => isOpen = Device.Open("Quenta")) && Option("--play") is null) return 0;
// The running copy doesn't open another piece, so say why it doesn't appear.
if (!isOpen) return Say(0, Localized.String("RUNNING_ALREADY", "Quenta is already running. Close it first."));
PlayerInstrument? instrument = null;
if (Option("--instrument") is { } name && !PlayerInstrument.Named.TryGetValue(name, out instrument))
    return Say(2, Localized.Format("INSTRUMENT_UNKNOWN", "There is no instrument named {0}. Choose one of these: {1}.", name, string.Join(", ", PlayerInstrument.Named.Keys)));
if (Option("--listen") is { } sound && !Listen(sound)) return Say(2, Localized.Format("LISTEN_FAILED", "{0} can't be found, or isn't a sound file.", sound));
try
{
    Run();
    ProgressStore.Flush();
    Device.Settings.Save();
    // The settings are saved again at exit: by then the player has read this, and may have made room.
    if (!Device.Settings.CanSave && Device.Folder is not null) return Say(1, SavingTrouble.Words);
    return ErrorLog.Count == 0 ? 0 : 1;
}
catch (Exception error)
{
    ErrorLog.Write("Quenta has to close", error);
    ProgressStore.Flush();
    return Say(2, Device.Settings.CanSave
        ? Localized.String("CLOSING_SAVED", "Quenta has to close. Everything you've played is saved.")
        : Localized.String("CLOSING_NOT_SAVED", "Quenta has to close. What you just played can't be saved."));
}

void Run()
{
    using var window = new Window("Quenta");
    window.SetIcon(new Sign(104));
    VadStartupConfig.OnRuntimeMethodLoad();
    if (instrument is not null) VadPlayerPrefs.SetInstrument(instrument);
    // A restart leads to the menu.
    var piece = Option("--play");
    Scenes.Register(nameof(VadScene.Startup), () => new StartupManager
    {
        Destination = Interlocked.Exchange(ref piece, null) is { } chosen ? () => DirectPlay.Open(chosen) : null,
    });
    Scenes.Register(nameof(VadScene.Game), () => new GameController());
    Scenes.Register(nameof(VadScene.GameOver), () => new GameOverController());
    Scenes.Register(nameof(VadScene.GameOverTraining), () => new TrainingGameOverController());
    Scenes.Register(nameof(VadScene.Tutorial), () => new TutorialController(instrument));
    Scenes.Register(nameof(VadScene.Menu), () => args.Contains("--tester") ? WithTesterMenu(new MenuController()) : new MenuController());
    Scenes.Register(nameof(VadScene.Tuner), () => new TunerController { IsCovered = true });
    CoroutineSingleton.Instance.StartTask(SavingTrouble.Watch());
    SceneTrouble.Watch();
    VadSceneManager.Instance.LoadScene(VadScene.Startup);
    if (script is not null) window.Follow(script);
    window.Run();
}

static int Check()
{
    var catalogue = Catalogue.Read();
    LearnControllerData.trimTrainingAnnotationsForGuitarMode(catalogue);
    APIClientSingleton.Instance.SetData(catalogue);
    var faults = ContentCheck.OfAll(APIClientSingleton.Instance).ToList();
    foreach (var fault in faults) Console.WriteLine(fault);
    Console.WriteLine($"{catalogue.Annotations.Count} pieces and drills, {faults.Count} faults");
    return faults.Count == 0 ? 0 : 1;
}

static MenuController WithTesterMenu(MenuController menu)
{
    // Below the last view, which covers the screen while scenes change.
    menu.canvas.Insert(menu.canvas.Children.Count - 1, new TesterMenu());
    return menu;
}

static bool Listen(string file)
{
    try
    {
        Device.Microphone = ScriptedMicrophone.FromFile(file);
        return true;
    }
    catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
    {
        ErrorLog.Note(error.Message);
        return false;
    }
}

string? Option(string name) => Array.IndexOf(args, name) is var at and >= 0 && at + 1 < args.Length ? args[at + 1] : null;

int Say(int result, string text)
{
    // A script can't close a message box.
    if (script is null) Window.Tell("Quenta", text);
    else Console.Error.WriteLine(text);
    return result;
}
