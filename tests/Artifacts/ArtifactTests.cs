/*
 * Tests artifacts with the real game tables: how they are made and saved, how polish is taken
 * back, and how spare ones turn into stars. Each test creates a hero and sets him as the current
 * one in the shared game data before using him.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class ArtifactTests : IDisposable
{
    readonly RealGame _real = new();

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Each_kind_comes_in_six_colours_and_the_better_one_is_worth_more()
    {
        var hero = new Player();
        _real.Data.Hero = hero;
        foreach (uint kind in _real.Data._dicArtifactData.Keys)
        {
            var all = Enumerable.Range(1, 6).Select(order => Enumerable.Range(0, 20).Select(_ => hero.OnGetArtifact(kind, (uint)order)!).ToArray()).ToArray();
            // The averages must equal their own sorted list, so they have to rise from order 1 to
            // order 6. Scores vary by chance, which is why twenty artifacts are averaged for each
            // order.
            Assert.Equal(all.Select(static some => some.Average(static one => one.GetScore())).Order(), all.Select(static some => some.Average(static one => one.GetScore())));
            Assert.All(all.SelectMany(static some => some), static one =>
            {
                Assert.True(one._isNew && one.GetRightData(0) is not null);
                var again = new Artifact();
                again.UnpackFromJsonData(one.PackJsonData());
                Assert.Equal(one.PackJsonData().ToJsonString(), again.PackJsonData().ToJsonString());
            });
        }
        // Orders run from 1 to 6, so 7 gives null.
        Assert.Null(hero.OnGetArtifact(_real.Data._dicArtifactData.Keys.First(), 7));
    }

    /// <summary>Day 0 is a Sunday.</summary>
    [Fact]
    public void The_polish_of_an_artifact_can_be_taken_back_free_once_a_week_and_else_for_gems()
    {
        const uint Sunday = 1_734_220_800;
        var hero = new Player();
        _real.Data.Hero = hero;
        var kind = _real.Data._dicArtifactData.Values.First();
        hero.MountArtifact(hero.OnGetArtifact(kind.id, 3));
        // Each part of _lvUp pays for one step. Polishing starts at level 1, so the top is the
        // number of parts plus one.
        int levels = kind._lvUp.Split(';').Length;
        hero.Gain(Resource.ArtifactLvGems, 5000);
        hero.CalaculatePlayerAttr();
        long health = hero.GetMaxHp();

        // Day 3 uses the free reset of the first week. On day 6 another one fails with 49 gems and
        // works with 50. Day 7 begins a new week and is free again, and on day 13 that one is used
        // up.
        foreach (var (day, gems, resets) in new[] { (3, 0, true), (6, 49, false), (6, 50, true), (7, 0, true), (13, 0, false) })
        {
            while (hero.RaiseArtifactLevel(kind)) { }
            Assert.Equal(levels + 1, hero.GetArtifactLevel(kind));
            Assert.True(hero.GetMaxHp() > health);
            _real.Game.SetServerTime((uint)(Sunday + 2 + day * 86400));
            // Gains the difference, which may be negative, so that the hero holds exactly this
            // many gems.
            hero.Gain(Resource.Gems, gems - hero.GetGem());
            Assert.Equal(resets, hero.ResetArtifactLevel(kind));
            // A reset gives back all 5000 polish, level 1 and the old health. A refused one must
            // not lead to that state.
            Assert.Equal(resets, (hero.GetItemAmount(Resource.ArtifactLvGems), hero.GetArtifactLevel(kind), hero.GetMaxHp()) == (5000, 1, health));
        }
    }

    [Fact]
    public void What_is_broken_down_raises_the_stars_of_its_kind()
    {
        var hero = new Player();
        _real.Data.Hero = hero;
        var kind = _real.Data._dicArtifactData.Values.First();
        var (carried, locked, spare) = (hero.OnGetArtifact(kind.id, 1)!, hero.OnGetArtifact(kind.id, 6)!, hero.OnGetArtifact(kind.id, 6)!);
        hero.CarryArtifact(carried);
        locked._isLocked = true;
        // The carried artifact comes first although its colour is the lowest.
        Assert.Equal(carried, hero.GetArtifacts(kind).First());
        Assert.Equal((null, null), (hero.BreakArtifact(carried), hero.BreakArtifact(locked)));
        Assert.False(hero.RaiseArtifactStar(kind));
        Assert.NotNull(hero.BreakArtifact(spare));
        Assert.Null(hero.BreakArtifact(spare));
        hero.Gain(kind._chipID, 1000);
        while (hero.RaiseArtifactStar(kind)) { }
        // The stars end at six, and the carried and the locked artifact are the two that are left.
        Assert.Equal((6, 2), (hero.GetArtifactStar(kind), hero._dicArtifacts.Count));
    }
}
