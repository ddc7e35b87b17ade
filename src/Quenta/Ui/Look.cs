using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// Every color, size and duration of the interface, named by its use. Screens use these names, never their own numbers or colors.
/// Lengths are in design pixels, times in seconds.
/// </summary>
public static class Look
{
    // Backgrounds: the night behind everything
    public static readonly SKColor GroundSky = new(0xFF151846);
    public static readonly SKColor GroundDeep = new(0xFF0E1033);
    public static readonly SKColor GroundWarm = new(0xFF22201F);
    public static readonly SKColor GroundGlow = Clear(0x606BFF, .20f);
    public static readonly SKColor GroundHillFar = new(0xFF2C3180);
    public static readonly SKColor GroundHillMid = new(0xFF23276B);
    public static readonly SKColor GroundHillNear = new(0xFF1B1E56);

    // Surfaces get brighter the higher they lie; each has a gradient from its first color to its foot
    public static readonly SKColor SurfaceCard = new(0xFF23276A);
    public static readonly SKColor SurfaceCardFoot = new(0xFF1B1E54);
    public static readonly SKColor SurfaceLit = new(0xFF343A92);
    public static readonly SKColor SurfaceLitFoot = new(0xFF262A72);
    public static readonly SKColor SurfaceControl = Clear(0xA0A8FF, .13f);
    public static readonly SKColor SurfacePanel = new(0xFF2D3541);
    public static readonly SKColor SurfacePanelFoot = new(0xFF1C2040);
    public static readonly SKColor SurfacePanelControl = Clear(0xBECDEB, .10f);
    public static readonly SKColor SurfaceWell = Clear(0x06071C, .50f);
    public static readonly SKColor SurfaceScrim = Clear(0x080920, .62f);
    public static readonly SKColor SurfaceFar = Clear(0x0E1033, .58f);

    // Edges and light
    public static readonly SKColor Edge = Clear(0xFFFFFF, .14f);
    public static readonly SKColor EdgeQuiet = Clear(0xFFFFFF, .08f);
    public static readonly SKColor LightCold = SKColors.White;
    public static readonly SKColor LightWarm = new(0xFFFFF0D4);
    public static readonly SKColor LightWarmFoot = new(0xFFD9C3C4);

    /// <summary>The highlight on bright fills. It ends at <see cref="LightReach"/> of the height.</summary>
    public static readonly SKColor Light = Clear(0xFFFFFF, .16f);
    public const float LightReach = .6f;

    // Under the mouse
    public static readonly SKColor LightOver = Clear(0xFFFFFF, .08f);
    public static readonly SKColor LightOverQuiet = Clear(0xA0A8FF, .08f);

    /// <summary>Lines that guide or separate.</summary>
    public static readonly SKColor String = new(0xFF7C7AFF);
    public static readonly SKColor StringStill = Clear(0x7C7AFF, .34f);

    // Text; TextInk is for green, gold and white backgrounds
    public static readonly SKColor TextMain = SKColors.White;
    public static readonly SKColor TextSoft = new(0xFFC9CCEA);
    public static readonly SKColor TextMuted = new(0xFF9FA3A6);
    public static readonly SKColor TextFaint = new(0xFF888888);
    public static readonly SKColor TextInk = GroundWarm;

    // Meaning
    public static readonly SKColor Action = new(0xFF2462CD);
    public static readonly SKColor Success = new(0xFF39E49E);
    public static readonly SKColor Danger = new(0xFFFF5555);
    public static readonly SKColor Gold = new(0xFFFFC84A);
    public static readonly SKColor Streak = new(0xFFFF8A3D);
    public static readonly SKColor BadgeRecord = new(0xFFD561B0);

    /// <summary>The colors of a day's tail, from its head to 2,000 XP.</summary>
    public static readonly SKColor[] Heat = [SurfaceLit, new(0xFFA83F8E), Streak, Gold];

    // The three ways to play
    public static readonly SKColor WayPlay = new(0xFF38E49E);
    public static readonly SKColor WayPractice = new(0xFFE43838);
    public static readonly SKColor WayDrills = new(0xFF5038E4);

    // Timing
    public static readonly SKColor TimingEarly = new(0xFF7676E4);
    public static readonly SKColor TimingGreat = new(0xFF39E49E);
    public static readonly SKColor TimingLate = new(0xFFE47676);
    public static readonly SKColor TimingMiss = new(0xFFFF0000);

    // The words appear in the light of the play line
    public static readonly SKColor WordEarly = new(0xFFB8B8FF);
    public static readonly SKColor WordLate = new(0xFFFFB3B3);

    // Fret colors repeat after six: the first is for frets 6 and 12. Open strings have their own
    public static readonly SKColor FretOpen = new(0xFFF26A50);
    public static readonly SKColor[] Frets =
        [new(0xFFFC7B09), new(0xFFAFA819), new(0xFF00BF79), new(0xFF00B7EB), new(0xFF8536F1), new(0xFFF164CA)];

    // Frets of the on-screen guitar, starting with the first; open strings are thin or wound
    public static readonly SKColor[] Touches = [new(0xFFAFA819), new(0xFF00C079), new(0xFF00B7EC), new(0xFFF06B4F), new(0xFFF165CA)];
    public static readonly SKColor TouchThin = new(0xFFD6CFCF);
    public static readonly SKColor TouchWound = new(0xFFB6AE68);

    // Piano notes C D E F G A B; sharps are black
    public static readonly SKColor[] Notes =
        [new(0xFFDE5F4E), new(0xFF00C8E2), new(0xFFE4DB00), new(0xFF5756E5), new(0xFFFFA41A), new(0xFFE647EA), new(0xFF04CD00)];

    // The sheet: a moonlit hill that carries the staves
    public static readonly SKColor SheetGround = new(0xFFD9D9D9);

    /// <summary>The spaces between the lines of a staff; also the line of middle C.</summary>
    public static readonly SKColor SheetSpace = Clear(0xFFFFFF, .50f);
    public static readonly SKColor SheetLine = SKColors.Black;
    public static readonly SKColor SheetOnset = Clear(0x24276B, .20f);
    public static readonly SKColor SheetCharge = Clear(0x39E49E, .60f);
    public static readonly SKColor SheetChargeFoot = Clear(0x39E49E, .12f);

    public static readonly SKColor SheetPedal = Clear(0x7C7AFF, .50f);

    // Keys that a piece doesn't need stay dark
    public static readonly SKColor KeyWhite = GroundHillNear;
    public static readonly SKColor KeyWhiteFoot = SurfaceLit;
    public static readonly SKColor KeyBlack = GroundDeep;
    public static readonly SKColor KeyBlackFoot = new(0xFF171A48);

    // The neck, and everything on it
    public static readonly SKColor NeckFill = Clear(0x0E1033, .85f);
    public static readonly SKColor NeckLight = Clear(0x606BFF, .22f);
    public static readonly SKColor[] NeckBeats = [Clear(0xFFFFFF, .12f), Clear(0xFFFFFF, .04f), Clear(0xFFFFFF, .08f), Clear(0xFFFFFF, .04f)];
    public static readonly SKColor NeckMark = String;
    public static readonly SKColor NeckStringThin = new(0xFFDDE0F6);
    public static readonly SKColor NeckStringWound = new(0xFFC9B79C);
    public static readonly SKColor PlayLine = Clear(0x606BFF, .60f);
    public static readonly SKColor PlayLineCore = new(0xFFC7CBFF);
    public static readonly SKColor ChargeFill = Clear(0x39E49E, .26f);
    public static readonly SKColor ChargeFoot = Clear(0x39E49E, .05f);
    public static readonly SKColor FailTint = Clear(0xFF3C50, .24f);
    public const float TailAlpha = .70f;

    // Pages of a lesson: completed ones, and those to come
    public static readonly SKColor DotDone = new(0xFF4C816B);
    public static readonly SKColor DotLater = new(0xFF5A687A);

    public static readonly SKColor TrainerChords = new(0xFF00CEFB);
    public static readonly SKColor TrainerScales = new(0xFFFB00F1);
    public static readonly SKColor TrainerNotes = new(0xFF00FBBF);
    public static readonly SKColor TrainerEar = new(0xFFFB6900);

    // The hand on a lesson's neck: in the dark, and in moonlight
    public static readonly SKColor HandDark = new(0xFF3D3C86);
    public static readonly SKColor Hand = new(0xFFA294C9);

    // Positions in the game
    public const float NeckTop = 263;
    public const float NeckFoot = 619;
    public const float PlayLineX = 209;
    public const float PlayLineWidth = 100;
    public const float NoteWidth = 42;
    public const float NoteHeight = 58;
    public const float NoteTail = 26;
    public const float BeatMark = 17;
    public const float BarMark = 30;

    // Type. Titles have narrower letter spacing, but normal gaps between words
    public static readonly TextStyle TypeCaption = Text(13, 600);
    public static readonly TextStyle TypeLabel = Text(15, 600);
    public static readonly TextStyle TypeBody = Text(17, 600);

    /// <summary>Text on buttons, and other important text.</summary>
    public static readonly TextStyle TypeStrong = Text(17, 800);
    public static readonly TextStyle TypeHeading = Title(22);

    /// <summary>Frets and chord names.</summary>
    public static readonly TextStyle TypeFret = Text(26, 800);
    public static readonly TextStyle TypeTitle = Title(34);

    /// <summary>The tuner's note.</summary>
    public static readonly TextStyle TypeNote = Text(208, 800);
    public const int WeightStrong = 700;
    public const int WeightTitle = 800;

    // Space
    public const float SpaceHair = 4;
    public const float SpaceTight = 8;
    public const float SpaceNear = 12;
    public const float SpacePart = 16;
    public const float SpaceRow = 20;
    public const float SpaceGroup = 24;
    public const float SpaceSection = 32;

    /// <summary>Distance from the left and right edges of the screen.</summary>
    public const float SpaceEdge = 48;

    /// <summary>Distance from the top edge to the first row of buttons.</summary>
    public const float SpaceTop = 18;

    /// <summary>How far badges and marks extend past their corner.</summary>
    public const float SpaceOverhang = 6;

    // Sizes of parts
    public const float SizeBar = 92;
    public const float SizeTab = 136;
    public const float SizeControl = 56;
    public const float SizeStart = 72;
    public const float SizeGo = 136;
    public const float SizeSpeed = 96;
    public const float SizeChip = 32;
    public const float SizeMode = 60;

    /// <summary>Height of a mode button with a level.</summary>
    public const float SizeModeLevel = 72;

    /// <summary>Width of a note head; its height is 4/3 of that.</summary>
    public const float SizeHead = 36;
    public const float SizeHeadSmall = 30;
    public const float SizeHeadLarge = 64;
    public const float SizeTail = 8;
    public const float SizeBall = 14;
    public const float SizeMark = 22;
    public const float SizeIcon = 24;
    public const float SizeIconSmall = 18;
    public const float SizeIconTiny = 16;
    public const float SizeGoalRing = 6;
    public const float SizeField = 64;

    /// <summary>Height of the area where a string can be grabbed.</summary>
    public const float SizeGrip = 44;
    public const float SizeTile = 128;
    public const float SizeArt = 112;
    public const float SizeBanner = 232;

    /// <summary>Height of a trainer's picture in its popup.</summary>
    public const float SizeEmblem = 248;
    public const float SizePopup = 580;
    public const float SizePopupSmall = 368;
    public const float SizeNotice = 284;
    public const float SizeNoticeHeight = 360;
    public const float SizeNoticeTop = 48;
    public const float SizeNoticePicture = 176;
    public const float SizeSign = 208;
    public const float SizePopupPicture = 176;
    public const float SizeLine = 2;
    public const float SizeString = 3;

    // Radii: heads have soft corners, tails are round
    public const float RadiusMark = 6;
    public const float RadiusSmall = 10;
    public const float RadiusHead = 14;
    public const float RadiusControl = 18;
    public const float RadiusCard = 22;
    public const float RadiusPopup = 32;
    public const float RadiusRound = 999;

    // Shadows have a color, a blur and a distance down
    public static readonly Shadow Shadow = new(Clear(0x040518, .45f), 32, 14);

    /// <summary>Opacity of views that aren't picked or can't be used.</summary>
    public const float Dimmed = .5f;

    /// <summary>Opacity of levels outside the chosen range.</summary>
    public const float Unlit = .35f;

    // Motion
    public const float TimeQuick = .18f;
    public const float TimeMove = .32f;
    public const float TimeScene = .56f;

    private static readonly SKColor[] Levels =
    [
        new(0xFF555555), new(0xFF89BAC9), new(0xFF55A0DF), new(0xFF00ACAC), new(0xFF35AD6C), new(0xFF009000), new(0xFFD1A80C),
        new(0xFFEE7407), new(0xFFED3814), new(0xFFEC0021), SKColors.White, new(0xFFAAAAAA), new(0xFFAA7F2E),
    ];

    /// <summary>The color for a player's level or a song's difficulty; gray if there is no such level.</summary>
    public static SKColor Level(int level) => level >= 0 && level < Levels.Length ? Levels[level] : new SKColor(0xFFAAAAAA);

    /// <summary>Text color for a background: dark on bright ones, white on all others.</summary>
    public static SKColor On(SKColor tone)
    {
        const float bright = .23f;
        return tone != String && .2126f * Linear(tone.Red) + .7152f * Linear(tone.Green) + .0722f * Linear(tone.Blue) > bright ? TextInk : TextMain;

        static float Linear(byte channel) => MathF.Pow(channel / 255f, 2.2f);
    }

    /// <summary>A glow has the color of the glowing view.</summary>
    public static Shadow GlowNear(SKColor tone) => new(tone.WithAlpha(153), 12);

    public static Shadow GlowWide(SKColor tone) => new(tone.WithAlpha(143), 36);

    /// <summary>Mixes two colors; the share is that of the first.</summary>
    public static SKColor Blend(SKColor first, SKColor second, float share)
    {
        return new SKColor(Mix(first.Red, second.Red), Mix(first.Green, second.Green), Mix(first.Blue, second.Blue), Mix(first.Alpha, second.Alpha));

        byte Mix(byte a, byte b) => (byte)MathF.Round(b + (a - b) * share);
    }

    private static TextStyle Text(float size, int weight) => new(size, weight) { LetterSpacing = -.005f };

    private static TextStyle Title(float size) => new(size, 800) { LetterSpacing = -.025f, WordSpacing = .06f, LineHeight = 1.15f };

    private static SKColor Clear(uint rgb, float alpha) => new SKColor(rgb).WithAlpha((byte)MathF.Round(alpha * 255));
}

/// <summary>A shadow or glow around a view. Blur is defined as in CSS: twice the sigma of a Gaussian.</summary>
public readonly record struct Shadow(SKColor Color, float Blur, float Down = 0)
{
    /// <summary>It is invisible beyond this distance.</summary>
    public float Reach => Color.Alpha > 0 ? 1.5f * Blur + Math.Abs(Down) : 0;
}
