/*
 * Plays whole fights in a real game scene and checks what the hero gains and what a save holds at
 * each moment. A test enters a layer, brings the hero to a block, waits until the run has a fight,
 * takes the monsters' health and waits again for the game to react. Damage alone settles nothing:
 * rewards and the end of the fight come in later frames, so each BeatAll or BeatFirst needs
 * StepUntil or a similar wait before results are read.
 */
using System.Numerics;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>What the hero gets for a won fight on a layer.</summary>
[Collection("game")]
public sealed class SpoilsTests : GameTests
{
    public SpoilsTests() => _game.BeginAtOnce();

    [Fact]
    public void A_save_during_a_fight_never_has_both_the_loot_and_its_monsters()
    {
        _game.EnterGame(1);
        var run = _game.Run!;
        var foe = FindReachableFoe();
        run.Go(foe.X, foe.Y);
        StepUntil(() => run.Fight is not null);
        long before = _game.GetPlayer()!.GetMoney();
        int victories = 0;
        _game.GetPlayer()!.DeedDone += (deed, _, _) => victories += deed == Deed.WonFight ? 1 : 0;
        BeatAll(run.Fight!);
        // Stops in the first frame with more money while the fight still exists. The save made at
        // this moment must show the block without its monster, or loading it would offer the same
        // loot again.
        StepUntil(() => _game.GetPlayer()!.GetMoney() > before);
        Assert.NotNull(run.Fight); // the last monster is still falling
        Assert.Equal(0u, GameMap.Unpack(run.Pack()).Map.GetGameMapBlock(foe.X, foe.Y)!.Monster);
        Assert.Equal(1, victories); // or the hero's tasks would never hear of it
        StepUntil(() => run.Fight is null);
        Assert.Equal(1, victories);
    }

    /// <summary>The hero beats a leader, leaves its companions, and returns: the leader fights again, but it must not make him richer each time.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_monster_leaves_its_loot_once_however_often_the_hero_returns_for_its_companions(bool falls)
    {
        var hero = SampleHero.Enter(_game);
        _game.EnterGame(1);
        // Layer 1 is already entered, so the search goes on from 2 until some guarded block makes
        // more than one monster.
        for (uint layer = 2; !_game.Run!.Map.Blocks.Any(HasCompanions); layer++)
            _game.GoTo(layer);
        // The var pattern matches whatever it gets and just names the block. Its coordinates are
        // kept instead of the block, because each later step looks it up in the map of the current
        // run, also after the restart.
        var (x, y) = _game.Run.Map.Blocks.First(HasCompanions) is var host ? (host.X, host.Y) : default;
        var before = Count();
        Attack();
        BeatFirst();
        var once = Count();
        Assert.True(once.Kills == before.Kills + 1 && once.Exp > before.Exp);

        for (int returns = 0; returns < 2; returns++)
        {
            if (falls)
                hero.AddHp(-100 * hero.GetMaxHp()); // more than his health, because his advantages reduce it
            _game.Run!.Fight!.Flee(); // does nothing for a fallen hero
            StepUntil(() => _game.Run!.Fight is null);
            if (falls)
                hero.Relive();
            // The first return happens in the same session, the second after a restart, so the
            // taken loot must also be remembered by the save. The local functions capture the
            // variable, so they count for the new hero from here on.
            if (returns == 1)
                hero = Restart();
            Attack();
            BeatFirst();
            Assert.Equal(once, Count());
        }
        // The leader is down again, so this counts the companions still standing. The final kills
        // must rise by just this number, without the leader.
        int left = _game.Run!.Fight!.Monsters.Count(static monster => monster.GetHp() > 0);
        BeatAll(_game.Run.Fight);
        StepUntil(() => _game.Run.Fight is null);
        Assert.True(Count().Kills == once.Kills + left && Count().Exp > once.Exp && _game.Run.Map.GetGameMapBlock(x, y)!.IsCleared);

        (long Exp, long Gold, uint Kills, uint Achieved) Count() => (hero.RunExp, hero.RunGold, (uint)Enumerable.Range(0, Player.CountedKinds).Sum(kind => hero._arrMonsterTypeAmount[kind]),
            hero.GetArchievement().GetCurrentValue(eAchievementType.eATKillNormalMonsterAmount));

        void Attack() => _game.Run!.Map.OnEnter(hero, _game.Run.Map.GetGameMapBlock(x, y)!, bRealEnter: false);

        void BeatFirst()
        {
            var leader = _game.Run!.Fight!.Monsters[0];
            leader.AddHp(-leader.GetHp());
            // Waiting for another living target shows that the game has handled the leader's fall
            // before anything is counted.
            StepUntil(() => hero.GetAttackTarget() is { } next && next != leader);
        }

        bool HasCompanions(GameMapBlock block) => block.IsGuarded && _game.Run!.CreateMonsters(block).Monsters.Count > 1;
    }

    [Fact]
    public void The_hero_takes_the_gold_at_his_feet_once_its_guard_is_beaten()
    {
        GameMapBlock? gold = null;
        for (uint layer = 1; gold is null; layer++)
        {
            if (_game.Run is not null)
                _game.LeaveGame(bDead: false);
            _game.GetPlayer()!.AddEnergy(1);
            _game.EnterGame(layer);
            var map = _game.Run!.Map;
            // The bag must have a guard of its own, and no earlier step of the way may have one,
            // or the hero would be stopped by another fight first. If a layer has no such bag, the
            // loop pays one energy and tries the next.
            gold = map.Blocks.FirstOrDefault(block => block.Kind == eBFTypeMoneyBag && map.GetFuncMainBlock(block.X, block.Y) is not null
                && map.FindPath(map.Start, (block.X, block.Y)) is { } way && way.SkipLast(1).All(step => map.GetFuncMainBlock(step.X, step.Y) is null));
        }
        var run = _game.Run!;
        run.Go(gold.X, gold.Y);
        StepUntil(() => run.Fight is not null);
        Assert.Equal((gold.X, gold.Y), run.At);
        Assert.False(gold.IsCleared);
        BeatAll(run.Fight!);
        StepUntil(() => run.Fight is null);
        Assert.True(gold.IsCleared);
    }

    [Fact]
    public void Gold_flies_from_where_the_hero_found_it()
    {
        _game.EnterGame(1);
        var (hero, map) = (_game.GetPlayer()!, _game.Run!.Map);
        Wait(2);
        // The farthest jar is chosen so that a coin starting at the hero instead of the jar would
        // miss the expected place on the screen.
        var jar = map.Blocks.Where(static block => block.Kind == eBFTypeDropThing).MaxBy(block => Vector3.Distance(Place(block), hero.GetPosition()))!;
        var eye = new Node("eye", _game.Scene.Root) { Position = Place(jar) + new Vector3(0, 12, -8) }.Add(new Camera());
        eye.Node.LookAt(Place(jar));
        map.OnEnter(hero, jar, bRealEnter: false);
        hero.AddMoney(5); // not every jar contains gold
        // Two frames are enough for the coin to appear, but too few for it to fly far from its
        // start.
        Wait(2 * Frame);
        var coin = _game.Windows.Of<uiGame>().Root.AllParts().OfType<Widget>().First(static widget => widget is { Name: "thing", Active: true });
        var from = eye.ToScreen(Place(jar) + Vector3.UnitY);
        Assert.InRange(Vector2.Distance(new(from.X, from.Y), new(coin.WorldPosition.X, coin.WorldPosition.Y)), 0, 60);

        static Vector3 Place(GameMapBlock block) => GameMap.GetBlockPosition(block.X, block.Y);
    }

    static void BeatAll(Fight fight)
    {
        // The copy keeps the loop valid even if a falling monster changes the list.
        foreach (var foe in fight.Monsters.ToArray())
            foe.AddHp(-foe.GetHp());
    }

    void StepUntil(Func<bool> done)
    {
        // The condition is checked before the first step, so one that already holds costs no
        // frame. The limit of 60 counts game time, not the time the test takes.
        for (float passed = 0; !done(); passed += Frame)
        {
            Assert.True(passed < 60, "It never comes.");
            _game.Scene.Step(Frame);
        }
    }
}
