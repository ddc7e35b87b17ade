/*
 * Checks that the staff layout keeps its top line and the outermost notes inside a given height,
 * by asking the plan for the heights of steps and comparing them with the space between lines. The
 * cases vary the range, the height and the bass staff.
 */
using Quenta.Highway;

namespace Quenta.Tests.Highway;

public class StaffPlanTests
{
    /// <summary>Steps are counted from middle C.</summary>
    [Theory]
    [InlineData(-7, 7, 7.2f, true, .5f)]
    [InlineData(1, 8, 4.47f, false, .5f)]
    [InlineData(-22, 22, 7.2f, true, .2f)]
    [InlineData(-11, 11, 4.47f, true, .3f)]
    public void Every_note_fits_on_the_sheet(int lowest, int highest, float height, bool hasBass, float least)
    {
        const float largest = .5f;
        const float chords = .5f;
        var plan = new StaffPlan(lowest, highest, height, largest, chords, hasBass);
        Assert.InRange(plan.Space, least - .05f, largest);
        // There is room for a note head below, and for a stem above.
        Assert.True(plan.HeightOf(Math.Min(lowest, hasBass ? -StaffPlan.TopLine : 0)) > plan.Space);
        Assert.True(plan.HeightOf(Math.Max(highest, StaffPlan.TopLine)) < height - plan.Space * .9f);
        Assert.True(plan.HeightOf(StaffPlan.TopLine) <= height - chords + .001f);
        // Neighbouring lines are two steps apart, so this difference is one space.
        Assert.Equal(plan.Space, plan.HeightOf(4) - plan.HeightOf(2), 4);
    }
}
