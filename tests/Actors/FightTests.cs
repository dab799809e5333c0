using System.Text;
using Gloamhold.Bench;

namespace Gloamhold.Tests;

/// <summary>Whole fights of a real hero, by the game's own tables.</summary>
[Collection("game")]
public sealed class FightTests : IDisposable
{
    const uint Weak = 10010, Warden = 6050, Odo = 60050, Nightcap = 110; // the ids of three monsters, and of one of Odo's tricks
    const uint Burning = 31002; // a status

    readonly ProvingGround _ground = new();
    readonly TypicalPlayer _player;
    readonly List<FightResult> _results = [];

    public FightTests() => _player = _ground.CreatePlayer(100);

    Player Hero => _player.Hero;

    public void Dispose() => _ground.Dispose();

    [Fact]
    public void The_last_blow_drains_like_any_other()
    {
        var foe = Begin(Weak).Monsters[0];
        var leech = AddTestStatus(Hero, ("ends2", "1"), ("leech", ".5")); // a status that ends with the fight
        Hero.ResetHp(Hero.GetMaxHp() / 2);
        foe.ResetHp(100);
        long before = Hero.GetHp();
        Until(() => foe.GetHp() == 0);
        Assert.Equal((before + 50, false), (Hero.GetHp(), Hero.GetRoleStatus().HasStatus(leech._id)));
    }

    [Theory]
    [InlineData(0)] // burns the foe at which the skill is aimed
    [InlineData(1)]
    public void A_skill_lands_although_a_foe_burns_to_death_meanwhile(int burnt)
    {
        var foes = Begin(Weak, Weak).Monsters.ToArray();
        Until(Hero.IsFighting);
        Hero._playerSkill.UseSkill(Hero._playerSkill.GetSkillByGroundID(1)!._id, foes[0]);
        foes[burnt].ResetHp(1);
        foes[burnt].GetRoleStatus().AddStatus(Burning, durationOverride: 0, unsaved: true, skillOwner: null);
        Assert.Equal(0, foes[burnt].GetHp());
        long before = foes[1 - burnt].GetHp();
        Until(() => foes[1 - burnt].GetHp() < before);
        Assert.Equal((before - foes[1 - burnt].GetHp(), true), (Hero._nLastSkillAttack, Hero.GetExp() > 0));
    }

    /// <summary>The blow that kills a foe also kills the hero, but first brings him to the next level. Foes that die later bring him nothing.</summary>
    [Fact]
    public void A_fallen_hero_stays_down_and_the_fight_ends_after_his_fall()
    {
        int fallen = 0;
        Hero.Fallen += () => fallen++;
        Hero.OnGetRide(_ground.Game.Data._dicRideData.Keys.First());
        Hero._curRideID.data = Hero._dicRide.Keys.First();
        var foes = Begin(Weak, Weak).Monsters.ToArray();
        foes[1].OnFreeze(true);
        foes[0].OnFreeze(true);
        AddTestStatus(foes[0], ("reflect", "1")); // returns all damage
        foes[0].ResetHp(100);
        Hero.ResetHp(1);
        Hero._uExp.data = Hero.GetNeedExp() - 1;
        uint level = Hero.GetLevel();
        Until(() => Hero.GetHp() == 0);
        long exp = Hero.GetExp();
        foes[1].ResetHp(1);
        foes[1].GetRoleStatus().AddStatus(Burning, durationOverride: 0, unsaved: true, skillOwner: null);
        float seconds = Until(() => _results.Count > 0);
        Assert.InRange(seconds, .5f, 3);
        _ground.Game.Scene.Pass(5);
        Assert.Equal((level + 1, exp, 0, null, 1), (Hero.GetLevel(), Hero.GetExp(), Hero.GetHp(), Hero.GetAttackTarget(), fallen));
        Assert.Equal([FightResult.Lost], _results);
        Assert.Equal(Hero.GetTransform(), Hero._objModel!.Parent); // the fallen hero isn't on his ride
        Hero.Relive();
        Assert.NotEqual(Hero.GetTransform(), Hero._objModel.Parent);
    }

    [Fact]
    public void A_kill_from_afar_begins_no_fight()
    {
        Hero.OnKillTarget(new MonsterGroup([Weak, Weak]).Monsters[0]);
        Assert.Equal((true, null, false), (Hero.GetExp() > 0, Hero.GetAttackTarget(), Hero._bFightingStatus));
    }

    /// <summary>In the dungeon the hero also exists before and after a fight, elsewhere only during it. In both cases he must be updated once a step.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_hero_is_updated_once_a_step(bool isInDungeon)
    {
        var run = new Node("run", _ground.Game.Scene.Root);
        if (isInDungeon)
        {
            Hero.CreateModel(new("hero", run), showSkin: true);
            HeroUpdater.Begin(Hero, run);
        }
        Hero.AddDoubleExpTime(1_000_000); // after hundreds of potions; runs down with each update of the hero
        var fight = Begin(Weak, Weak);
        float seconds = Until(() => _results.Count > 0);
        Assert.Equal([FightResult.Won], _results);
        Assert.Equal(1_000_000d - seconds, Hero._uDoubleEXPTime.data, .05);
        fight.Node.DestroyNow();
        Assert.Equal((isInDungeon, isInDungeon), (Hero.IsOut, (bool)Hero.GetTransform()));
    }

    [Theory]
    [InlineData(FightMode.Dungeon, 1001u, 1.5)]
    [InlineData(FightMode.Dungeon, 1000u, 1)] // the card has just expired
    [InlineData(FightMode.Hunt, 1001u, 1)]
    public void A_card_brings_more_gold_from_the_dungeon(FightMode mode, uint until, double times)
    {
        _ground.Game.SetServerTime(1000);
        _ground.Game.Mode = mode;
        long usual = Find();
        Hero._uCoinWeeklyCard.data = until;
        Assert.Equal(usual * times, Find(), 2.0); // fractions are rounded at random

        long Find()
        {
            _ground.Game.GetRandom().Seed(1);
            long before = Hero.GetMoney();
            Hero.OnDropTable(_ground.Game.Data.GetMonsterData(Weak)!._idDropTable, "monster");
            return Hero.GetMoney() - before;
        }
    }

    [Fact]
    public void Fleeing_restores_no_health()
    {
        var fight = Begin(Weak);
        Until(Hero.IsFighting);
        Hero.ResetHp(10);
        fight.Flee();
        fight.Flee();
        Assert.Equal([FightResult.Fled], _results);
        Assert.Equal((10, null), (Hero.GetHp(), Hero.GetAttackTarget()));
    }

    /// <summary>The last boss turns into a smaller monster. The new model begins at the height of the old one and shrinks to its own.</summary>
    [Fact]
    public void The_last_boss_changes()
    {
        var king = Begin(Hero, new([Odo], Nightcap)).Monsters[0];
        string name = king.GetName();
        king.ResetHp((long)(king.GetMaxHp() * .39f));
        Until(() =>
        {
            Hero.ResetHp(0);
            return king.GetName() != name;
        });
        Assert.InRange(king._objModel!.Scale.Y, 1.2f, 5);
        _ground.Game.Scene.Pass(.3f);
        Assert.InRange(king._objModel.Scale.Y, 1.05f, 2.5f);
        _ground.Game.Scene.Pass(.3f);
        Assert.Equal(1, king._objModel.Scale.Y);
        Hero.ResetHp(0);
        Until(() => Hero.GetHp() < Hero.GetMaxHp());
    }

    /// <summary>Both skills become ready while the monster can't move.</summary>
    [Fact]
    public void Two_skills_that_are_due_together_land_one_after_the_other()
    {
        var warden = Begin(Warden).Monsters[0];
        Until(Hero.IsFighting);
        warden.OnFreeze(true);
        float held = 0;
        Until(() =>
        {
            warden.ResetHp(0);
            return (held += Clock.FixedStep) > 8;
        });
        warden.OnFreeze(false);
        var landed = new HashSet<uint>();
        float seconds = Until(() =>
        {
            if (Hero.GetHp() < Hero.GetMaxHp() && warden._lastSkill is { } skill)
                landed.Add(skill._id);
            Hero.ResetHp(0);
            warden.ResetHp(0);
            return landed.Count == 2;
        });
        Assert.InRange(seconds, 0, 6); // before the first skill is ready again
        Assert.Equal(warden._data._arrSkillID[..2].ToHashSet(), landed);
    }

    Fight Begin(params uint[] monsters)
    {
        _player.Restore();
        return Begin(Hero, new MonsterGroup(monsters));
    }

    Fight Begin(Player hero, MonsterGroup monsters)
    {
        var fight = new Node("fight", _ground.Game.Scene.Root).Add(new Fight(hero, monsters));
        fight.Ended += _results.Add;
        return fight;
    }

    /// <summary>Gives a fighter a status that is in no table.</summary>
    Status AddTestStatus(IRole role, params (string Column, string Text)[] cells)
    {
        string row = Arena.StatusRow(9, eStatusType.eStatusTypeAttrAddon, cells);
        _ground.Game.Data._arrStatusData.Add(new(new(new("@status", Encoding.UTF8.GetBytes(row), decode: false), 0)));
        return role.GetRoleStatus().AddStatus(9, durationOverride: 0, unsaved: true, skillOwner: null)!;
    }

    /// <summary>Continues the fight until a condition is true, and returns the seconds until then.</summary>
    float Until(Func<bool> happened)
    {
        float seconds = 0;
        for (; !happened(); seconds += Clock.FixedStep)
        {
            Assert.InRange(seconds, 0, 60);
            _ground.Game.Scene.Step(Clock.FixedStep);
        }
        return seconds;
    }
}
