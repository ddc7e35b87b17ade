using Quenta.Content;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>Pages of lessons.</summary>
public static class Lessons
{
    public static View Picture() => Lesson(
        new LearnSlideStaticInfo { title = "Rest the guitar on your right leg", imagePngPath = "/posture_right_leg.png" },
        new LearnSlideVideo(), new LearnSlideTuner(), new LearnSlideInteractive(), new LearnSlidePiano(), new LearnSlideGame());

    public static View Question() => Lesson(new LearnSlideQuestion { question = "Have you played before?" }, new LearnSlideGame());

    public static View Volume() => new Scene { Children = [new Night(), new LearnVolumePage(new LearnSlideVolume())] };

    private static Scene Lesson(params LearnSlide[] slides) => new LessonScene(slides);

    private sealed class LessonScene : Scene
    {
        private readonly LearnSlide[] _slides;
        private readonly LearnController _lesson;

        public LessonScene(LearnSlide[] slides)
        {
            _slides = slides;
            Children = [_lesson = new LearnController()];
        }

        protected override void OnStart() => _lesson.Begin(new Learn { slides = _slides }, "");
    }
}
