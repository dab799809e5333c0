/*
 * Pits a hero against a rival that is rebuilt from the packed JSON of another hero, and checks who
 * wins, how long mana is short and which skill the rival picks. Two tests run whole duels by
 * stepping the scene in fixed steps. The skill test has no scene steps: Choose prepares a hero and
 * a rival, updates the rival alone and returns the last skill it cast.
 */
using Gloamhold.Bench;

namespace Gloamhold.Tests;

/// <summary>The hero against the heroes of other players.</summary>
[Collection("game")]
public class DuelTests
{
    [Theory]
    [InlineData(120, 60, true)]
    [InlineData(60, 90, false)]
    public void The_stronger_hero_wins_a_duel_but_the_weaker_one_fights_too(int ownLayer, int rivalLayer, bool wins)
    {
        using var ground = new ProvingGround();
        string build = ground.CreatePlayer(rivalLayer).Hero.PackToJsonData(bSynch: true);
        var hero = ground.CreatePlayer(ownLayer).Hero;
        var foe = PvpPlayer.Read(build)!;
        ground.Game.Mode = FightMode.Duel;
        var duel = new Node("duel", ground.Game.Scene.Root).Add(new Duel(hero, foe));
        var results = new List<FightResult>();
        duel.Ended += results.Add;
        long lost = 0;
        var cast = new HashSet<uint>();
        // The loop runs for the full 60 seconds of game time even if the duel ends sooner, so a
        // second Ended event would show up in the results.
        for (int step = 0; step < 60 / Clock.FixedStep; step++)
        {
            ground.Game.Scene.Step(Clock.FixedStep);
            // The greatest loss is kept, so health regained later can't hide that the rival
            // struck.
            lost = Math.Max(lost, hero.GetMaxHp() - hero.GetHp());
            // The set can also hold 0, the value before a first cast. More than two entries
            // therefore mean at least two different skills.
            cast.Add(foe._playerSkill._idLastSkill);
        }
        Assert.Equal([wins ? FightResult.Won : FightResult.Lost], results);
        Assert.Equal((wins, !wins), (hero.GetHp() > 0, foe.GetHp() > 0));
        Assert.True(lost > 0 && cast.Count > 2, $"{lost} {cast.Count}");
    }

    /// <summary>Nobody can drink potions in a duel, so a hero without mana could only watch.</summary>
    [Fact]
    public void The_hero_rarely_lacks_mana_in_a_duel()
    {
        using var ground = new ProvingGround();
        var game = ground.Game;
        // Both sums run on over all four layers. With 200 seconds in total, the hero may lack mana
        // for less than 40.
        float idle = 0, seconds = 0;
        foreach (int layer in new[] { 20, 40, 80, 130 })
        {
            var hero = ground.CreatePlayer(layer).Hero;
            (game.Data.Hero, game.Mode) = (hero, FightMode.None);
            // The hero's own packed data serves as the rival, so both sides are equally strong at
            // each layer.
            Assert.True(game.GetGamePvp().StartPvp(new() { _playerdata = hero.PackToJsonData(bSynch: true) }, new(GamePvp._PVPType.PVPRank, static _ => { })));
            for (int step = 0; game.GetGamePvp().Duel is not null && step < 120 / Clock.FixedStep; step++)
            {
                game.Scene.Step(Clock.FixedStep);
                TypicalPlayer.Cast(hero, isFoeWeak: false);
                seconds += Clock.FixedStep;
                idle += hero.IsFighting() && hero.LacksMana ? Clock.FixedStep : 0;
            }
        }
        Assert.True(idle < seconds * .2f, $"He lacks mana for {idle:0} of {seconds:0} seconds"); // measured over all duels, because the hero may run out of mana in a long one
    }

    [Fact]
    public void A_rival_casts_the_most_important_useful_skill()
    {
        using var game = new RealGame();
        // An expected 0 means that nothing was cast. The first row learns 100301 before 100201, so
        // the skill learned last doesn't simply win. The inputs stand on both sides of the
        // assertion, so a failure names its row.
        foreach (var (learned, health, state, expected) in new (string, double, string, uint)[]
        {
            ("100101 100301 100201", 1, "", 100301),
            ("100101 100601", 1, "", 100101), // a healing skill, useless at full health
            ("100101 100601", .5, "", 100601),
            ("100101 1005101", 1, "", 1005101), // a talent that replaces the skill
            ("1005101", 1, "", 0),
            ("100101", 1, "frozen", 0),
            ("100101", 1, "fallen", 0),
            ("100101", 1, "won", 0),
            ("100101", 1, "lesson", 0),
        })
            Assert.Equal((learned, health, state, expected), (learned, health, state, Choose(game.Game, learned, health, state)));
    }

    static uint Choose(GameApplication game, string learned, double health, string state)
    {
        var hero = new Player();
        hero.Create(null);
        hero._uLevel.data = 60;
        foreach (string skill in learned.Split(' '))
            hero._playerSkill.LearnSkill(uint.Parse(skill));
        var foe = PvpPlayer.Read(hero.PackToJsonData(bSynch: true))!;
        foe.ResetHp(state == "fallen" ? 0 : (long)(foe.GetMaxHp() * health), true);
        // Here 0 fills the mana, so a lack of it can't decide the choice.
        foe.ResetMp(0);
        foe.OnEnterFighting();
        foe.SetAttackTarget(hero);
        if (state == "frozen")
            foe.OnFreeze(true);
        if (state == "won")
            hero.ResetHp(0, true);
        // Set in each call, also to false, because all rows share one game.
        game.IsHeldByLesson = state == "lesson";
        for (int step = 0; step < 20; step++)
            foe.Update(Clock.FixedStep);
        return foe._playerSkill._idLastSkill;
    }
}
