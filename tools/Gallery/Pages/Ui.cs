/*
 * Draws contact sheets of the art, emblems, badges and icons for viewing side by side. Each method
 * goes through an enum, a list or the fields of a type and turns a running index into a place: the
 * remainder gives the column and the quotient the row. AllBadges combines kind and number into one
 * index, 2 * i + k, with twelve to a row, and picks the large number by comparing the kind with
 * BadgeKind.Total, so it depends on the order of that enum.
 */
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

public static class Ui
{
    public static View ArtSheet() => new View
    {
        Anchor = Anchor.Fill,
        Children =
        [
            new Night(),
            .. from motif in Enum.GetValues<Motif>()
               from level in Enumerable.Range(0, 13)
               select new SongArtView
               {
                   // One row per motif, one column per level. Level 12 starts at 1178.8, the last
                   // of thirteen columns. The row comes from the motif's numeric value, so a gap
                   // in the enum's values would leave an empty row.
                   Id = $"sheet-{(int)motif}-{level}", Motif = motif, Tone = Look.Level(level), Width = 79, Height = 79, X = 22 + level * 96.4f, Y = 16 + (int)motif * 87,
               },
        ],
    };

    public static View EmblemSheet()
    {
        // One level per trainer, in the order of the enum; a ninth trainer would need a ninth
        // entry here.
        int[] levels = [4, 3, 2, 5, 8, 12, 1, 6];
        return new View
        {
            Anchor = Anchor.Fill,
            Children =
            [
                new Night(),
                .. Enum.GetValues<Trainer>().SelectMany((trainer, i) => new[]
                {
                    new EmblemView { Trainer = trainer, Tone = Look.Level(levels[i]), Width = 146, Height = 146, X = 48 + i % 2 * 604, Y = 32 + i / 2 * 170 },
                    new EmblemView { Trainer = trainer, Tone = Look.Level(levels[i]), Width = 418, Height = 146, X = 210 + i % 2 * 604, Y = 32 + i / 2 * 170 },
                }),
            ],
        };
    }

    public static View Badges()
    {
        (BadgeKind Kind, int Number, string Words)[] badges =
        [
            (BadgeKind.Streak, 30, "days in a row"), (BadgeKind.Week, 4, "weekly goals"), (BadgeKind.Level, 5, "player level"),
            (BadgeKind.XP, 500, "XP in one day"), (BadgeKind.Time, 12, "hours played"), (BadgeKind.Record, 1050, "XP record"),
        ];
        // Each badge appears twice, large with its caption and small without. Index 4 falls in
        // column 1 of row 1, so its large badge is at 473.5 by 372 and the small one at 722.5 by
        // 560.
        return new View
        {
            Anchor = Anchor.Fill,
            Children =
            [
                new Night(),
                .. badges.SelectMany((badge, i) => new[]
                {
                    new BadgeView(225) { Kind = badge.Kind, Number = badge.Number, Caption = badge.Words, X = 48 + i % 3 * 425.5f, Y = 48 + i / 3 * 324 },
                    new BadgeView(84) { Kind = badge.Kind, Number = badge.Number, X = 297 + i % 3 * 425.5f, Y = 236 + i / 3 * 324 },
                }),
            ],
        };
    }

    /// <summary>All kinds of badges, with small and large numbers.</summary>
    public static View AllBadges() => new()
    {
        Anchor = Anchor.Fill,
        Children =
        [
            new Night(),
            .. Enum.GetValues<BadgeKind>().SelectMany((kind, i) => new[] { 1, kind < BadgeKind.Total ? 365 : kind == BadgeKind.Total ? 1250400 : 9 }
                .Select((number, k) => new BadgeView(96) { Kind = kind, Number = number, X = 24 + (2 * i + k) % 12 * 104, Y = 24 + (2 * i + k) / 12 * 136 })),
        ],
    };

    public static View Icons()
    {
        // Reads the icons by reflection, so a new static field of type Icon appears on the sheet
        // by itself. The filter on the field's type leaves out other public fields, which the cast
        // could not take. Icon 13 goes to column 1 of row 1, at 158 by 170.
        var icons = typeof(Icon).GetFields().Where(field => field.FieldType == typeof(Icon)).Select(field => (Icon)field.GetValue(null)!);
        return new View
        {
            Anchor = Anchor.Fill,
            Children = [new Night(), .. icons.Select((icon, i) => new IconView(icon) { Width = 64, Height = 64, X = 60 + i % 12 * 98, Y = 60 + i / 12 * 110 })],
        };
    }
}
