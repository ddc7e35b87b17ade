using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>Turns what the player chose in the menu into what is played: the whole piece, one of its drills, a step of the course.</summary>
public sealed class PlayFlow(GameEntrance entrance, DrillsController drills)
{
    // Lessons that the game leads in its own way
    private const string TunerLesson = "challenge.t.song.564.annotation.0learn";
    private const string AssessmentTest = "challenge.t.song.2098.annotation.0learn";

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
            entrance.Enter(new PlayStart(selection.selectedAnnotation, PlayMode.Drill, SongType: songType) { DrillId = drill.annotationId });
        }
    }

    /// <summary>Starts a challenge of the course from its beginning, in the way that the course asks for. False when there is nothing to start.</summary>
    public bool Step(HJChallenge challenge)
    {
        GameModes.Choose(challenge.Mode);
        GameInfo.currentHerosJourneyChallengeId = challenge.id;
        // Who plays something again leaves the way for a while.
        NavigationInfo.LetsGo = !challenge.IsCompleted();
        NavigationInfo.LessonPath = true;
        switch (challenge)
        {
            case { parts: [{ challengeType: ChallengeType.Song } song, ..] }:
                StartSong(song.song.Annotations[0], challenge.challengeType == "rhythm_song");
                break;
            case { parts: [], learn: { } trainer }:
                Training(TrainerItem.Of(trainer.learnType).In(challenge.Mode).ToAnnotation(), trainer);
                break;
            default:
                Challenge(challenge, force: true);
                break;
        }
        return entrance.IsLeaving;

        void StartSong(Annotation melody, bool isRhythm)
        {
            if ((isRhythm ? melody.RhythmDrills : melody.Drills) is [var first, ..])
                entrance.Enter(new PlayStart(melody, PlayMode.Drill, PlayType.HerosJourney, isRhythm ? SongType.Rhythm : SongType.Melody) { DrillId = first });
            else entrance.SayCantStart();
        }
    }

    /// <summary>Starts a lesson, an exercise or the drills of a song on the course. False when there is nothing to start.</summary>
    /// <param name="force">Begins with the first drill, whatever is done already.</param>
    public bool Challenge(HJChallenge challenge, SongType songType = SongType.Melody, bool force = false)
    {
        GameInfo.isTunerLesson = challenge.id == TunerLesson;
        GameInfo.isAssessmentTest = challenge.id == AssessmentTest;
        GameInfo.isTutorialChallenge = false;
        VadFirebase.LogEvent("level_up_drill_song", "annotation_id", challenge.id);

        var piece = challenge.parts is [var part, ..] ? SelectedAnnotationObject.Of(part.song.Annotations[0], songType).selectedAnnotation : new Annotation();
        var info = APIClientSingleton.Instance.GetAnnotationInfo(piece.Id);
        if (info.drills.Length == 0)
        {
            entrance.SayCantStart();
            return false;
        }
        if (DrillRules.FirstOfChallenge(info, isLesson: challenge.learn is not null, force) is { } first) return StartDrill(first);
        drills.Show(DrillList.Of(challenge, songType), drill => StartDrill(drill));
        return true;

        bool StartDrill(DrillInfo drill)
        {
            VadFirebase.LogEvent("drillslist_play_drill", "annotation_id", drill.annotationId, "type", "heros_journey");
            NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
            if (DrillRules.OfCourse(drill.annotationId, songType, challenge.learn) is { } start) entrance.Enter(start);
            else entrance.SayCantStart();
            return entrance.IsLeaving;
        }
    }

    /// <param name="trainer">Trains in the way that was chosen.</param>
    /// <param name="challenge">The step of the course that says what is trained; none: the trainer chooses.</param>
    public void Training(TrainerItem trainer, HJChallenge? challenge = null)
    {
        VadFirebase.LogEvent("start_training", "source", "home");
        VadFirebase.LogEvent(trainer.Event, "source", "home");
        Training(trainer.ToAnnotation(), challenge?.learn ?? trainer.ToLearn());
    }

    /// <summary>Shows all that a trainer trains, and what the player can do of it.</summary>
    public void TrainingResults(TrainerItem trainer)
    {
        var mode = GameInfo.isInterval ? GameMode.Intervals : GameModes.Current;
        GameInfo.SetTrainingGameOverInfo(TrainingTable.Of(trainer.Type, mode));
        entrance.ShowTrainingResults();
    }

    public void Training(Annotation annotation, Learn learn) =>
        entrance.Enter(new PlayStart(annotation, PlayMode.Drill, PlayType.HerosJourney) { DrillId = TrainerItem.Drill, OnlyDrills = true, Learn = learn });

    private static SelectedAnnotationObject Select(Annotation annotation, SongType songType, string eventName)
    {
        var selection = SelectedAnnotationObject.Of(annotation, songType);
        VadFirebase.LogEvent(eventName, "annotation_id", selection.selectedAnnotation.Id);
        return selection;
    }

    private void StartSong(SelectedAnnotationObject selection, PlayMode mode, SongType songType)
    {
        SongsListInfo.lastSelectedAnnotation = selection.melodyAnnotation;
        entrance.Enter(new PlayStart(selection.selectedAnnotation, mode, SongType: songType));
    }
}
