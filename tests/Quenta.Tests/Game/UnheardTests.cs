/*
 * Checks that a player whose notes never reach the microphone is told so, in a lesson and after a
 * lost song. The lesson test pages to the first page that listens, lets time pass in silence and
 * then strikes a note. The song test limits which notes are played and waits for the words on the
 * stage.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Tests.Lessons;

namespace Quenta.Tests.Game;

public class UnheardTests
{
    [Theory]
    [InlineData(Instrument.Piano)]
    [InlineData(Instrument.Guitar)]
    public void Help_comes_when_the_first_note_is_not_heard_and_goes_with_it(Instrument instrument)
    {
        using var pupil = new Pupil(instrument);
        var player = new LiveGuitar();
        Device.Microphone = player;
        pupil.Open(Pupil.Lessons.First(lesson => lesson.learn!.slides!.Any(slide => slide is LearnSlideTuner or LearnSlidePiano { notes.Length: > 0 })));
        // The limit of 20 pages keeps a lesson without such a page from looping forever; the wait
        // for the advice then fails instead.
        for (var pages = 0; pages < 20 && pupil.Page is not (LearnPianoPage { Next: NextButtonState.Hear } or StringPage); pages++)
        {
            pupil.Stage.Press(Key.Enter);
            pupil.Stage.Run(1);
        }
        pupil.Stage.Run(10);
        Assert.False(IsTold());
        Assert.True(pupil.Stage.RunUntil(IsTold, 30));

        // Escape takes the advice away and a second Escape brings it back within 2 seconds, not
        // after another long silence.
        pupil.Stage.Press(Key.Escape);
        pupil.Stage.Run(1);
        Assert.False(IsTold());
        pupil.Stage.Press(Key.Escape);
        Assert.True(pupil.Stage.RunUntil(IsTold, 2));

        // A wrong note is a sign, too.
        player.Strike([57], 2);
        Assert.True(pupil.Stage.RunUntil(() => !IsTold(), 2));
        pupil.Stage.Run(30);
        Assert.False(IsTold());

        // Words that are missing and words that are hidden both count as not told.
        bool IsTold() => pupil.Stage.Stage.FindWords($"{HearingAdvice.ForUnheard(instrument)}") is { IsShown: true };
    }

    [Theory]
    [InlineData(0, "Quenta can't hear any notes.")]
    [InlineData(1, "Too many misses")]
    public void A_song_that_was_lost_without_a_note_says_so(int notes, string words)
    {
        using var evening = new Evening();
        evening.Choose("song.2268.annotation.0", PlayMode.Play);
        // With 0 no note is played, with 1 only the first, and that one note is enough to change
        // the message.
        evening.Plays = note => note.noteNumber <= notes;
        Assert.True(evening.PlayUntil(() => evening.Stage.Stage.FindWords(words) is not null, 40));
    }
}
