using Gloamhold.Pack;

namespace Gloamhold.Tests;

/// <summary>The tools for designers of floor plans: how they judge a plan, and the plans that they draw.</summary>
public sealed class PlanWorkshopTests
{
    const string Plan = """
        Two halls, and belts between them.

        ####################
        #<....m...r=q......#
        #.........Q=R......#
        #..........#.......#
        #..........#.......#
        #..........#.......#
        #..........#.......#
        #.........m......C>#
        ####################
        """;

    /// <summary>The measures are the steps and the fights on the way to the portal, the misleading transports, and 1 if the way needs no transport.</summary>
    [Theory]
    [InlineData("#<", "#<", "way 25, fights 0, lost 0, afoot 1")]
    [InlineData("=", "#", "way 25, fights 0, lost 2, afoot 1")] // behind walls, the player can't see where the transports lead
    [InlineData("R", ".", "way 25, fights 0, lost 1, afoot 1")]
    [InlineData("Q", ".", "way 25, fights 1, lost 1, afoot 1")]
    [InlineData("m......", "m#.....", "way 25, fights 0, lost 0, afoot 0")]
    public void A_plan_is_measured_as_players_walk_it(string old, string changed, string expected)
    {
        var plan = new JudgedPlan("try.txt", Plan.Replace(old, changed), null);
        Assert.Empty(plan.Faults);
        Assert.Equal(expected, string.Join(", ", plan.Findings.Where(static finding => finding.Limit.Name is "way" or "fights" or "lost" or "afoot").Select(static finding => $"{finding.Limit.Name} {finding.Value}")));
    }

    [Fact]
    public void Every_region_draws_plans_that_can_be_finished_and_the_same_again_from_a_seed()
    {
        foreach (var region in Region.All)
        {
            var (soundPlans, hasOwnFeature) = (0, false);
            for (int seed = 0; seed < 20 && (soundPlans < 5 || !hasOwnFeature); seed++)
                if (Sketch.Draw(region, seed) is { } text && new JudgedPlan("try.txt", text, region) is { IsSound: true } plan)
                {
                    soundPlans++;
                    hasOwnFeature |= plan.Findings.Any(static finding => finding.Limit == Limit.Own && finding.Fault is null);
                    Assert.Equal(text, Sketch.Draw(region, seed));
                }
            Assert.True(soundPlans > 4 && hasOwnFeature, $"{region.Name}: {soundPlans} plans, and {(hasOwnFeature ? "" : "none ")}with something of its own");
        }
    }
}
