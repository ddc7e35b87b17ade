/*
 * Checks the piano on the screen: which keys it shows, which computer keys play them, and how
 * touches and key presses turn into Pressed and Released. The first tests only compute ranges and
 * letters; the others put a Keyboard on a headless stage and send it input.
 */
using System.Numerics;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Highway;

public class KeyboardTests
{
    /// <summary>
    /// A small piece gets 25 keys, such as 60 to 84. A wider one gets its own range, widened where
    /// it would end on a black key: 42 begins at 41.
    /// </summary>
    [Theory]
    [InlineData(62, 76, false, true, 60, 84, 15)]
    [InlineData(48, 55, true, false, 35, 59, 15)]
    [InlineData(62, 79, false, false, 57, 81, 15)]
    [InlineData(41, 77, false, false, 41, 77, 22)]
    [InlineData(42, 79, false, false, 41, 79, 23)]
    public void Shows_two_octaves_or_all_keys_of_the_piece(int lowest, int highest, bool left, bool right, int first, int last, int whites)
    {
        var keys = KeyRange.OnScreen(lowest, highest, left, right);
        Assert.True(keys.First <= lowest && keys.Last >= highest);
        Assert.False(KeyRange.IsBlack(keys.First) || KeyRange.IsBlack(keys.Last));
        Assert.Equal((first, last, whites), (keys.First, keys.Last, keys.WhiteCount));
    }

    /// <summary>
    /// Pitches must ascend, as the first and last give the range. Q is normally 60, but then 84
    /// would lie beyond P, so in the last row Z is 60 and Q is 72.
    /// </summary>
    [Theory]
    [InlineData(new[] { 60 }, "Q")]
    [InlineData(new[] { 60, 62, 64, 65, 67 }, "Q W E R T")]
    [InlineData(new[] { 48, 50, 60, 61, 76 }, "Z X Q D2 P")]
    [InlineData(new[] { 60, 67, 84 }, "Z B I")]
    public void Keys_keep_their_letters_from_piece_to_piece(int[] piece, string letters)
    {
        var keys = new ComputerKeys(KeyRange.OnScreen(piece[0], piece[^1], false, true), piece.ToHashSet());
        Assert.Equal(letters, string.Join(' ', piece.Select(pitch => keys.KeyOf(pitch))));
    }

    [Fact]
    public void Every_letter_is_on_the_key_that_it_plays()
    {
        using var headless = new Headless();
        var pressed = 0;
        var keyboard = headless.Stage.Scenes.Add(new Keyboard { Anchor = Anchor.BottomEdge, Height = 300, Keys = new KeyRange(60, 84), Lit = new HashSet<int> { 60, 64, 66, 72 }, IsPlayable = true, Pressed = key => pressed = key });
        headless.Run(.1);
        // W, R and T are searched for as well, but their keys aren't lit, so only four letters may
        // be found.
        var letters = new Reader(headless).Find(Look.TypeStrong, Look.TextMain, "Q", "E", "5", "I", "W", "R", "T");
        Assert.Equal(4, letters.Count);
        Assert.All(letters, letter =>
        {
            headless.Press(Enum.GetValues<Key>().First(key => Device.System.LabelOf(key) == letter.Text));
            Assert.Equal(keyboard.AreaOf(pressed).MidX, letter.X, 2f);
        });
    }

    [Fact]
    public void Every_finger_holds_the_key_that_it_pressed()
    {
        using var headless = new Headless();
        var log = new List<string>();
        var keyboard = headless.Stage.Scenes.Add(new Keyboard
        {
            Anchor = Anchor.BottomEdge, Height = 300, Keys = new KeyRange(60, 84), IsPlayable = true,
            Pressed = key => log.Add($"+{key}"), Released = key => log.Add($"-{key}"),
        });
        headless.Step();
        var input = headless.Stage.Input;

        input.Down(On(60, .9f), 1);
        input.Down(On(61, .1f), 2);
        // Sliding to 64 neither plays it nor lets go of 60, and lifting the finger there releases
        // 60.
        input.Move(On(64, .9f), 1);
        input.Up(On(64, .9f), 1);
        input.Up(default, 2, canceled: true);
        // The upper half of a white key belongs to the black keys next to it.
        input.Down(On(62, .9f) with { Y = On(61, .1f).Y }, 3);
        // The place of the key decides, not its letter: A in the place of Q plays 60. The repeat
        // below must not play it again.
        input.Press(new KeyPress(Key.A) { Place = Key.Q });
        input.Press(new KeyPress(Key.A, IsRepeat: true) { Place = Key.Q });
        Assert.Equal("+60 +61 -60 -61 +63 +60", string.Join(' ', log));

        log.Clear();
        // Losing the focus releases what is still held, in the order it was pressed.
        headless.Stage.SendFocus(false);
        Assert.Equal("-63 -60", string.Join(' ', log));

        log.Clear();
        headless.Press(Key.W);
        headless.Press(Key.D3);
        // Held keys are released when the keyboard stops being playable, and E is then ignored.
        keyboard.IsPlayable = false;
        headless.Press(Key.E);
        Assert.Equal("+62 +63 -62 -63", string.Join(' ', log));

        // Height is a fraction of the key, counted from its top.
        Vector2 On(int key, float height) => keyboard.ToStage(new Vector2(keyboard.AreaOf(key).MidX, keyboard.AreaOf(key).Top + keyboard.AreaOf(key).Height * height));
    }
}
