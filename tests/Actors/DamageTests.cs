/*
 * Checks what a blow does to both fighters: damage of each kind, critical blows, barriers, thorns,
 * healing, instant death and the limits of the numbers. Most tests describe fighters in words, let
 * one strike the other through Strike, and compare the numbers shown over them as well as the
 * change in health. Strike decides on death and critical blows first and calls OnDamage
 * afterwards, because the decision is kept in the attacker. The fight mode belongs to the game and
 * is set before the blow where it matters.
 */
using static Gloamhold.eAddonEffectType;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class DamageTests : IDisposable
{
    readonly Arena _arena = new();

    /// <summary>
    /// The rows must be in the status table before a test uses an id from BlowStatuses.FindId.
    /// </summary>
    public DamageTests() => _arena.DefineStatuses(BlowStatuses.Rows);

    public void Dispose() => _arena.Dispose();

    /// <summary>The attacker, the defender, and the numbers that appear over the defender and over the attacker.</summary>
    public static TheoryData<string, string, string, string> Blows => new()
    {
        // Physical damage.
        { "", "", "-100", "" },
        { "interval 2000", "", "-200", "" },
        { "", "armour 220", "-50", "" },
        { "piercing 220", "armour 220", "-100", "" },
        { "", "armour 1e9", "-5", "" },
        { "attack 3", "armour 1e9", "-1", "" },
        { "", "elsewhere", "miss", "" },
        { "strong +.5", "", "-150", "" },
        { "strong +.5", "guarded .2", "-130", "" },
        { "", "guarded 2", "", "" }, // even more than full protection doesn't heal
        { "plain blows +.5", "soft to plain blows", "-200", "" },
        { "health 5000 of 10000, wounded +.1 a fifth", "", "-120", "" },
        { "attack 50000", "", "-10000", "" },

        // Critical blows.
        { "always crits", "", "-150 crit", "" },
        { "always crits, never crits", "", "-100", "" },
        { "always crits, crits add 1", "", "-250 crit", "" },
        { "always crits, crits add 9", "", "-300 crit", "" },
        { "always crits, crits add 9, crits up to 2", "", "-200 crit", "" },
        { "always crits, crits +.5, plain blows +.5", "soft to crits, soft to plain blows", "-300 crit", "" },

        // Elemental damage.
        { "fire 66", "", "-100, -66 fire", "" },
        { "fire 10, ice 20, thunder 30, poison 40", "", "-100, -10 fire, -20 ice, -30 thunder, -40 poison", "" },
        { "fire 10, ice 20, thunder 30, poison 40", "fireproof 330, iceproof 110, thunderproof 1e9, poisonproof 330", "-100, -5 fire, -15 ice, -8 thunder, -20 poison", "" },
        { "fire 100", "fireproof 1e9, nearly fireproof", "-100, -9 fire", "" },
        { "fire 100, melts .3", "fireproof 330", "-100, -80 fire", "" },
        { "fire 100, fiery +.5", "burns well", "-100, -200 fire", "" },
        { "fire 10, fire follows the blow", "", "-100, -20 fire", "" },
        { "fire 10, fire follows the blow, more of that fire", "", "-100, -30 fire", "" },

        // Barriers. Those against everything come first, and take the same share of each kind of damage.
        { "", "barrier 40", "-60, +40 absorbed", "" },
        { "", "barrier 100", "+100 absorbed", "" },
        { "fire 100", "barrier 100", "-50, -50 fire, +100 absorbed", "" },
        { "", "mana barrier 5", "-80, +20 absorbed", "" }, // 100 mana, 5 for each point of damage
        { "", "steel barrier 40", "-60, +40 absorbed", "" },
        { "fire 10, ice 20, thunder 30, poison 40", "fire barrier 1, ice barrier 2, thunder barrier 3, poison barrier 4", "-100, -9 fire, -18 ice, -27 thunder, -36 poison, +10 absorbed", "" },
        { "fire 100", "barrier 100, fire barrier 20", "-50, -30 fire, +120 absorbed", "" },
        { "", "untouchable", "", "" },

        // Effects on the attacker.
        { "fire 100", "thorns", "-100, -100 fire", "-25, -25 fire" },
        { "untouchable", "thorns", "-100", "" },
        { "health 10 of 10000", "thorns", "-100", "-10" },
        { "health 5000 of 10000, leech half", "", "-100", "+50" },
        { "health 5000 of 10000, leech half, heals +.5", "thorns", "-100", "+75, -25" },
        { "health 9990 of 10000, leech half", "", "-100", "+10" },
        { "health 5000 of 10000, leech half", "health 30", "-30", "+15" }, // half of the health that the defender had left
        { "health 5000 of 10000, fire 100, fire heals half, heals +.5", "", "-100, -100 fire", "+75" },
        { "ice 100, ice feeds half, mana +.5", "", "-100, -100 ice", "+75 mana" },
        { "health 5000 of 10000, fire 100, fire heals half, leech half, never heals", "", "-100, -100 fire", "" },

        // An element that kills at once, in spite of barriers and armour.
        { "deadly fire, fire 1, intellect 1, always crits", "barrier 50, armour 1e9", "-10000 killed", "" },
        { "health 5000 of 10000, deadly fire, fire 1, intellect 1, leech half", "", "-10000 killed", "+5000" },
        { "deadly fire, fire 1, intellect 1", "untouchable", "0 killed", "" },
        { "deadly fire, fire 1, intellect 1", "elsewhere", "miss", "" },
        { "deadly fire, intellect 1", "", "-100", "" }, // needs fire damage
        { "deadly fire, fire 1", "", "-100, -1 fire", "" }, // needs intellect

        // Numbers beyond the range of long.
        { "attack 1e30, ice 1e30, health 5000 of 1e30, leech half", "health 1e30, thorns", "-9223372036854775807, -9223372036854775807 ice", "+4611686018427387904, -2305843009213693952, -2305843009213693952 ice" },
    };

    /// <summary>
    /// The plain blow is 100. Bonuses and protection are summed before they multiply: +.5 and .2
    /// guarded give 100 * 1.3 = 130. A critical blow has the factor 1.5, which additions raise to
    /// at most 3. Armour leaves at least 5 percent, and at least 1 point. Resistance to an element
    /// takes r / (r + 330), so 110 takes a quarter and 330 half, normally up to three quarters: 30
    /// thunder becomes 7.5, shown as 8. Piercing of .3 lowers a resistance of .5 to .2, which lets
    /// 80 of 100 through.
    /// </summary>
    [Theory]
    [MemberData(nameof(Blows))]
    public void Attributes_and_statuses_of_both_fighters_change_a_blow(string striker, string struck, string seen, string returned)
    {
        _arena.Game.Mode = FightMode.Dungeon;
        var (from, to) = (new Fighter(striker), new Fighter(struck));
        // Read before the blow, so that the returned change can be checked against the health that
        // is really gone. Absorbed damage must not be part of it.
        long before = to.GetHp();
        long change = Strike(from, to);
        Assert.Equal((seen, returned), (to.Shown, from.Shown));
        Assert.Equal(before + change, to.GetHp());
    }

    [Fact]
    public void Only_in_the_dungeon_something_kills_at_once_and_never_a_boss()
    {
        // One attacker serves all three cases, so only the mode and the target differ.
        // PreCalculateSeckill takes no argument and judges the target set before it.
        var from = new Fighter("deadly fire, fire 1, intellect 1");
        Assert.Equal((true, false, false), (Kills(FightMode.Dungeon, _arena.Foe), Kills(FightMode.Tower, _arena.Foe), Kills(FightMode.Dungeon, new(_arena.Data.GetMonsterData(Arena.Boss)!))));

        bool Kills(FightMode mode, Monster foe)
        {
            _arena.Game.Mode = mode;
            from.SetAttackTarget(foe);
            return from.PreCalculateSeckill();
        }
    }

    [Theory]
    [InlineData("", "-10000 killed")]
    [InlineData("untouchable", "0 killed")]
    public void A_skill_that_kills_at_once_shows_the_health_that_it_took(string struck, string seen)
    {
        _arena.DefineSkills(TableRows.Row("skill", ("id", "100101"), ("attack", "100")));
        _arena.Game.Mode = FightMode.Dungeon;
        var (from, to) = (new Fighter("deadly fire, fire 1, intellect 1"), new Fighter(struck));
        from.SetAttackTarget(to);
        var skill = new Skill(from);
        skill.Create(100101);
        // The skill is used without the preparation that Strike makes, so instant death must also
        // work on this path.
        skill.OnSkillAttack(to, out _, out _);
        Assert.Equal(seen, to.Shown);
    }

    [Fact]
    public void Blows_and_the_health_that_they_drain_are_smaller_in_a_duel()
    {
        _arena.SetConfig(("fireGlow", "blaze"), ("pvpDamageRate", ".5"), ("pvpRecoverHpRate", ".2"));
        // SetConfig reloads all tables, so the statuses are defined again after it and before the
        // fighters are made.
        _arena.DefineStatuses(BlowStatuses.Rows);
        _arena.Game.Mode = FightMode.Duel;
        var (from, to) = (new Fighter("health 5000 of 10000, fire 400, fire heals half"), new Fighter(""));
        Strike(from, to);
        // Both kinds of damage are halved, 100 to 50 and 400 to 200. Half of the 200 fire would
        // heal 100, and the recovery rate of .2 leaves 20 of it.
        Assert.Equal(("-50, -200 fire", "blaze, +20"), (to.Shown, from.Shown));
    }

    [Theory]
    [InlineData("aim 0", "", 95)]
    [InlineData("aim .02", "", 97)]
    [InlineData("aim 0", "dodge .25", 70)]
    [InlineData("aim 0", "dodge 9", 50)]
    public void Even_the_best_dodger_is_hit_by_half_of_the_blows(string striker, string struck, int percent)
    {
        var (from, to) = (new Fighter(striker), new Fighter(struck));
        int hits = 0;
        for (int blow = 0; blow < 10000; blow++)
        {
            // Full health before each blow keeps the target alive; blows at a dead fighter change
            // nothing and would be counted as misses.
            to.ResetHp(0);
            hits += to.OnDamage(from, out _, out _, out _) < 0 ? 1 : 0;
        }
        // Without aim or dodging 95 percent hit; dodging of .25 takes 25 points off, and the
        // result stops at 50. The margin of 150 blows is three standard deviations at 50 percent,
        // where chance varies most.
        Assert.InRange(hits, percent * 100 - 150, percent * 100 + 150);
    }

    [Fact]
    public void An_advantage_saves_its_owner_from_death_once_a_fight()
    {
        // The value of this advantage is the id of the status that its owner gets when it is
        // saved.
        _arena.DefineAdvantages(Arena.AdvantageRow(1, eAETDieToHP1, BlowStatuses.FindId("thorns")));
        var (from, to) = (new Fighter("attack 1e9"), new Fighter(""));
        to.GetRoleRight().AddRight(1, _eRightEvent.Temple);
        to.SetAttackTarget(from);
        // The parts of the tuple are evaluated from left to right, so the health and the status
        // are read after the blow. One point is left, hence -9999 instead of -10000.
        Assert.Equal((-9999, 1L, true), (Strike(from, to), to.GetHp(), to.GetRoleStatus().HasStatus(BlowStatuses.FindId("thorns"))));
        Assert.Equal((-1, 0L, null), (Strike(from, to), to.GetHp(), to.GetAttackTarget()));
        // A dead fighter loses nothing more.
        Assert.Equal(0, Strike(from, to));
    }

    [Fact]
    public void A_foe_counts_as_beaten_by_the_hero_however_it_dies()
    {
        var (hero, foe) = (_arena.Hero, _arena.Foe);
        int beaten = 0;
        hero.Killed += _ => beaten++;
        // The hero's thorns return a quarter of the foe's blow, 25 of 100, which is more than the
        // 10 health that the foe has each time.
        hero.GetRoleStatus().AddStatus(BlowStatuses.FindId("thorns"), durationOverride: 0, unsaved: false, skillOwner: null);
        foreach (var fall in new Action[] { hero.OnAttack, foe.OnAttack, () => foe.AddHp(-10) }) // a blow, thorns, and a status such as fire or poison
        {
            // Each fall ends with a dead foe and a hero without a target, so health and both
            // targets are set anew.
            foe.ResetHp(10);
            hero.SetAttackTarget(foe);
            foe.SetAttackTarget(hero);
            fall();
            hero.Update(.02f);
            Assert.Equal((0, null), (foe.GetHp(), hero.GetAttackTarget()));
        }
        Assert.Equal(3, beaten);
    }

    [Fact]
    public void Sums_stop_at_their_limit()
    {
        var (from, to) = (new Fighter("attack 1e30, poison 1e30"), new Fighter("health 1e30"));
        for (int blow = 0; blow < 3; blow++)
        {
            to.ResetHp(0);
            // Attack and poison reach the greatest long each. Their sum has to stop there too,
            // instead of overflowing to another sign.
            Assert.Equal(-long.MaxValue, Strike(from, to));
        }
        Assert.Equal((long.MaxValue, long.MaxValue, 0), (to._damagePhy, to._damageToxic, to._damageIce));
        // AddHp returns the change that took place: the first call fills the empty health, and the
        // second finds it full and returns 0.
        Assert.Equal((long.MaxValue, 0), (to.AddHp(long.MaxValue), to.AddHp(long.MaxValue)));

        var hero = _arena.Hero;
        _arena.DefineAdvantages(Arena.AdvantageRow(1, eAETReductHurtPercentInGame, -.5f));
        hero.GetRoleRight().AddRight(1, _eRightEvent.Temple);
        Assert.Equal(-50, hero.AddHp(-100));
        // The advantage halves the loss, but even half of the least long is far more than the 9950
        // health left, so the change stops at that.
        Assert.Equal(-9950, hero.AddHp(long.MinValue));
        Assert.Equal((10000, 10000), (hero.AddHp(long.MaxValue), hero.GetHp()));
    }

    /// <summary>Strikes once, like the game: whether the blow kills or is critical is decided when the swing begins. Returns the change in health.</summary>
    static long Strike(Fighter from, Fighter to)
    {
        from.SetAttackTarget(to);
        // If instant death is decided, the second call is skipped, and no critical blow is worked
        // out. The result isn't needed here, because OnDamage finds the decision in the attacker.
        _ = from.PreCalculateSeckill() || from.PreCalculatePhysicDamageDunt();
        return to.OnDamage(from, out _, out _, out _);
    }
}
