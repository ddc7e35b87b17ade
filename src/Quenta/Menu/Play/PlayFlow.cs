using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>Turns the player's choice in the menu into what is played: a whole piece, one of its drills, or a step of the course.</summary>
public sealed class PlayFlow(GameEntrance entrance, DrillsController drills)
{
    /// <summary>The game is loading.</summary>
    public bool IsLeaving => entrance.IsLeaving;

    /// <summary>Starts a song, practice, or a drill: the first one, or one that the player then chooses.</summary>
    public void Play(Choice choice)
    {
        var song = choice.Item!.TrackOf(choice.SongType);
        var info = APIClientSingleton.Instance.GetAnnotationInfo(song.Id);
        VadFirebase.LogEvent(choice.PlayMode switch { PlayMode.Drill => "songslist_drill_song", PlayMode.Practice => "songslist_practice_song", _ => "songslist_play_song" }, "annotation_id", song.Id);

        if (choice.PlayMode != PlayMode.Drill) Start(choice);
        // Without drills, practice the whole piece.
        else if (info.drills.Length == 0) Start(choice with { PlayMode = PlayMode.Practice });
        else if (DrillRules.FirstOf(info, choice.Mode) is { } first) StartDrill(first);
        else drills.Show(DrillList.Of(song, info, choice.Mode), StartDrill);

        void StartDrill(DrillInfo drill)
        {
            VadFirebase.LogEvent("drillslist_play_drill", "annotation_id", drill.annotationId, "type", "songslist");
            Start(choice with { DrillId = drill.annotationId });
        }

        void Start(Choice chosen)
        {
            SongsListInfo.lastSelectedAnnotation = choice.Item;
            entrance.Enter(chosen with { Item = song });
        }
    }

    /// <summary>Starts a challenge of the course in the mode that the course asks for. False if it can't start.</summary>
    public bool Step(HJChallenge challenge)
    {
        var way = challenge.Choice;
        switch (challenge)
        {
            case { parts: [{ challengeType: ChallengeType.Song } song, ..] }:
                StartSong(song.song.Annotations[0], challenge.challengeType == "rhythm_song" ? SongType.Rhythm : SongType.Melody);
                break;
            case { parts: [], learn.Trainer: { } trainer }:
                Training(trainer.In(challenge.Mode), challenge, way);
                break;
            default:
                Challenge(challenge, way, isLed: true);
                break;
        }
        return entrance.IsLeaving;

        void StartSong(Annotation melody, SongType type)
        {
            var song = melody.TrackOf(type);
            var info = APIClientSingleton.Instance.GetAnnotationInfo(song.Id);
            way = way with { PlayType = PlayType.HerosJourney, SongType = type };
            if (info.drills.Length == 0) entrance.SayCantStart();
            else if ((way.LetsGo ? DrillRules.NextOf(info, way.Mode) : info.drills[0]) is { } drill)
                entrance.Enter(way with { Item = melody, PlayMode = PlayMode.Drill, DrillId = drill.annotationId });
            // After the drills comes the song itself.
            else entrance.Enter(way with { Item = song, PlayMode = PlayMode.Practice });
        }
    }

    /// <summary>Starts a lesson or an exercise of the course.</summary>
    /// <param name="isLed">The course chooses the drill, not the player.</param>
    public void Challenge(HJChallenge challenge, Choice way, bool isLed = false)
    {
        VadFirebase.LogEvent("level_up_drill_song", "annotation_id", challenge.id);

        var piece = challenge.parts is [var part, ..] ? part.song.Annotations[0] : new Annotation();
        var info = APIClientSingleton.Instance.GetAnnotationInfo(piece.Id);
        if (info.drills.Length == 0) entrance.SayCantStart();
        else if (DrillRules.FirstOfChallenge(info, isLesson: challenge.learn is not null, isLed, way.Mode) is { } first) StartDrill(first);
        else drills.Show(DrillList.Of(challenge, way.Mode), StartDrill);

        void StartDrill(DrillInfo drill)
        {
            VadFirebase.LogEvent("drillslist_play_drill", "annotation_id", drill.annotationId, "type", "heros_journey");
            NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
            if (DrillRules.OfCourse(drill.annotationId, challenge.learn, way) is { } choice) entrance.Enter(choice);
            else entrance.SayCantStart();
        }
    }

    /// <param name="challenge">The step of the course that says what to train; null lets the trainer choose.</param>
    public void Training(TrainerItem trainer, HJChallenge? challenge, Choice way)
    {
        VadFirebase.LogEvent("start_training", "source", "home");
        foreach (var started in trainer.EventsIn(way.Mode)) VadFirebase.LogEvent(started, "source", "home");
        // Don't advertise a trainer that the player has tried.
        VadPlayerPrefs.SetHasSeenPromoteTrainer(trainer.Type.ToString(), true);
        entrance.Enter(trainer.Chosen(way, challenge?.ToTrain(trainer)));
    }

    /// <summary>Shows everything that a trainer covers, and the player's progress in it.</summary>
    public void TrainingResults(TrainerItem trainer, GameMode mode)
    {
        GameInfo.SetTrainingGameOverInfo(TrainingTable.Of(trainer, mode));
        entrance.ShowTrainingResults();
    }
}
