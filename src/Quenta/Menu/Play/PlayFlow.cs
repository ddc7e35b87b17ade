using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>Turns what the player chose in the menu into what is played: the whole piece, one of its drills, a step of the course.</summary>
public sealed class PlayFlow(GameEntrance entrance, DrillsController drills)
{
    /// <summary>The game is on its way.</summary>
    public bool IsLeaving => entrance.IsLeaving;

    public void Play(Annotation annotation, SongType songType) =>
        StartSong(Select(annotation, songType, "songslist_play_song"), PlayMode.Play, songType);

    public void Practice(Annotation annotation, SongType songType) =>
        StartSong(Select(annotation, songType, "songslist_practice_song"), PlayMode.Practice, songType);

    /// <summary>Starts the first drill, or has the player choose one. A piece without drills is practised as a whole.</summary>
    public void Drills(Annotation annotation, SongType songType)
    {
        var selection = Select(annotation, songType, "songslist_drill_song");
        var info = APIClientSingleton.Instance.GetAnnotationInfo(selection.selectedAnnotation.Id);
        if (info.drills.Length == 0) StartSong(selection, PlayMode.Practice, songType);
        else if (DrillRules.FirstOf(info) is { } first) StartDrill(first);
        else drills.Show(DrillList.Of(selection.selectedAnnotation, info), StartDrill);

        void StartDrill(DrillInfo drill)
        {
            VadFirebase.LogEvent("drillslist_play_drill", "annotation_id", drill.annotationId, "type", "songslist");
            SongsListInfo.lastSelectedAnnotation = selection.melodyAnnotation;
            entrance.Enter(GameInfo.choice with { Item = selection.selectedAnnotation, PlayMode = PlayMode.Drill, SongType = songType, DrillId = drill.annotationId });
        }
    }

    /// <summary>Starts a challenge of the course from its beginning, in the way that the course asks for. False when there is nothing to start.</summary>
    public bool Step(HJChallenge challenge)
    {
        // Who plays something again leaves the way for a while.
        var way = new Choice { Mode = challenge.Mode, IsOfCourse = true, ChallengeId = challenge.id, LetsGo = !challenge.IsCompleted() };
        switch (challenge)
        {
            case { parts: [{ challengeType: ChallengeType.Song } song, ..] }:
                StartSong(song.song.Annotations[0], challenge.challengeType == "rhythm_song");
                break;
            case { parts: [], learn: { } trainer }:
                Training(TrainerItem.Of(trainer.learnType).In(challenge.Mode).ToAnnotation(), trainer, way);
                break;
            default:
                Challenge(challenge, way, force: true);
                break;
        }
        return entrance.IsLeaving;

        void StartSong(Annotation melody, bool isRhythm)
        {
            if ((isRhythm ? melody.RhythmDrills : melody.Drills) is [var first, ..])
                entrance.Enter(way with { Item = melody, PlayMode = PlayMode.Drill, PlayType = PlayType.HerosJourney, SongType = isRhythm ? SongType.Rhythm : SongType.Melody, DrillId = first });
            else entrance.SayCantStart();
        }
    }

    /// <summary>Starts a lesson or an exercise of the course.</summary>
    public void Challenge(HJChallenge challenge) => Challenge(challenge, GameInfo.choice, force: false);

    /// <param name="way">How it is played.</param>
    /// <param name="force">Begins with the first drill, whatever is done already.</param>
    private void Challenge(HJChallenge challenge, Choice way, bool force)
    {
        VadFirebase.LogEvent("level_up_drill_song", "annotation_id", challenge.id);

        var piece = challenge.parts is [var part, ..] ? part.song.Annotations[0] : new Annotation();
        var info = APIClientSingleton.Instance.GetAnnotationInfo(piece.Id);
        if (info.drills.Length == 0) entrance.SayCantStart();
        else if (DrillRules.FirstOfChallenge(info, isLesson: challenge.learn is not null, force) is { } first) StartDrill(first);
        else drills.Show(DrillList.Of(challenge, SongType.Melody), StartDrill);

        void StartDrill(DrillInfo drill)
        {
            VadFirebase.LogEvent("drillslist_play_drill", "annotation_id", drill.annotationId, "type", "heros_journey");
            NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
            if (DrillRules.OfCourse(drill.annotationId, challenge.learn, way) is { } choice) entrance.Enter(choice);
            else entrance.SayCantStart();
        }
    }

    /// <param name="trainer">Trains in the way that was chosen.</param>
    /// <param name="challenge">The step of the course that says what is trained; none: the trainer chooses.</param>
    public void Training(TrainerItem trainer, HJChallenge? challenge = null)
    {
        VadFirebase.LogEvent("start_training", "source", "home");
        VadFirebase.LogEvent(trainer.Event, "source", "home");
        Training(trainer.ToAnnotation(), challenge?.learn ?? trainer.ToLearn(), GameInfo.choice);
    }

    /// <summary>Shows all that a trainer trains, and what the player can do of it.</summary>
    public void TrainingResults(TrainerItem trainer)
    {
        GameInfo.SetTrainingGameOverInfo(TrainingTable.Of(trainer.Type, GameInfo.choice.Mode));
        entrance.ShowTrainingResults();
    }

    private void Training(Annotation annotation, Learn learn, Choice way) =>
        entrance.Enter(way with { Item = annotation, PlayMode = PlayMode.Drill, PlayType = PlayType.HerosJourney, DrillId = TrainerItem.Drill, IsOnlyDrills = true, Learn = learn });

    private static SelectedAnnotationObject Select(Annotation annotation, SongType songType, string eventName)
    {
        var selection = SelectedAnnotationObject.Of(annotation, songType);
        VadFirebase.LogEvent(eventName, "annotation_id", selection.selectedAnnotation.Id);
        return selection;
    }

    private void StartSong(SelectedAnnotationObject selection, PlayMode mode, SongType songType)
    {
        SongsListInfo.lastSelectedAnnotation = selection.melodyAnnotation;
        entrance.Enter(GameInfo.choice with { Item = selection.selectedAnnotation, PlayMode = mode, SongType = songType });
    }
}
