/*
 * Checks the real tables of the game against the words that players read. The constructor copies
 * all assets into a bare game and loads them, and each test then walks through all skills or
 * statuses. Failures are collected in a list that is compared with an empty one at the end, so one
 * run names all wrong rows. The percentages are taken from the descriptions by three patterns and
 * compared with the data, or with damage and attributes that the game calculates.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Gloamhold.Tests;

/// <summary>The descriptions of the game's skills and statuses must be true.</summary>
[Collection("game")]
public sealed partial class SkillContentTests : IDisposable
{
    readonly BareGame _game = new();

    public SkillContentTests()
    {
        // The assets are put in place during the restart, because the loading that follows reads
        // the tables from them.
        _game.Restart(() =>
        {
            foreach (string name in GameAssets.All.Names)
                _game.Assets.Put(name, GameAssets.All.Bytes(name)!);
        });
        _game.Load();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_skill_does_something()
    {
        var hero = new Player();
        hero.Create(null);
        // The level is set before the attributes are calculated, since they are worked out from
        // the state the hero has at that moment.
        hero._uLevel.data = 100;
        hero.CalaculatePlayerAttr();
        hero.SetAttackTarget(new Monster(_game.Data._arrMonsterData[0]));
        hero._playerSkill.LearnSkill(100501);
        hero._playerSkill.UseSkill(100501, hero.GetAttackTarget()!); // for the skill that copies the last one
        // All bits are set, so statuses with any remove condition go, and the first skill starts
        // without those of the cast above.
        hero.GetRoleStatus().RemoveStatusByCondition((eStatusRemoveCondition)~0);
        var idle = new List<string>();
        foreach (var skill in _game.Data._arrSkillData)
        {
            // A new foe for each skill, so nothing that an earlier skill did to it can hide or
            // imitate an effect.
            var foe = new Monster(_game.Data._arrMonsterData[0]);
            // The foe gets the largest possible health, so that a strong blow doesn't kill it.
            foe.SetMaxHp(int.MaxValue);
            // At half health, both a blow and a healing change the value. At full health a healing
            // skill would seem to do nothing.
            foreach (var role in new IRole[] { hero, foe })
                role.ResetHp(role.GetMaxHp() / 2);
            string before = State();
            IRole caster = skill._skillAnim is "SKILL" or "ROAR" ? foe : hero, target = caster == hero ? foe : hero; // only monsters have these clips
            var cast = new Skill(caster);
            cast.Create(skill._id);
            // A passive skill works by being enabled. The others are cast, and their blow is
            // landed at once.
            if (skill._bUnactiveSkill)
                cast.OnEnable();
            else
            {
                cast.Cast(target, decMp: true);
                cast.OnSkillAttack(target, out _, out _);
            }
            // The comparison must come before the cleaning below, which would remove the very
            // statuses that prove an effect.
            if (State() == before)
                idle.Add($"{skill._id} {skill.getName()}");
            hero.GetRoleStatus().RemoveStatusByCondition((eStatusRemoveCondition)~0);
            // The hero is kept for the next skill, so what this one switched on must end with it.
            cast.OnDisable();

            // The name of the foe belongs to the state, so a skill that only changes the name
            // counts as doing something.
            string State() => $"{hero.GetHp()} {foe.GetHp()} {hero.GetRoleStatus().GetStatusAmount()} {foe.GetRoleStatus().GetStatusAmount()} {foe.GetName()}";
        }
        Assert.Empty(idle);
    }

    [Fact]
    public void Every_percentage_is_true()
    {
        var untrue = new List<string>();
        // Skills whose shares sum to 0 are skipped. The tolerance of .51 lets a description round
        // to a whole percent: a share of .455 may be told as 45% or 46%.
        foreach (var skill in _game.Data._arrSkillData)
            if (OfAttack().Match(skill.getDesc()) is { Success: true } said && skill._fAttackAddonPercent + skill._fAttackAsElement is not 0 and var share && Math.Abs(ParsePercent(said) - share * 100) > .51f)
                untrue.Add(skill.getDesc());
        int more = 0, less = 0;
        foreach (var status in _game.Data._arrStatusData)
        {
            // A description can hold both patterns, so the two are checked independently of each
            // other.
            if (More().Match(status.getDesc()) is { Success: true } said)
            {
                more++;
                if (!RaisesAttribute(status, ParsePercent(said)))
                    untrue.Add(status.getDesc());
            }
            if (Less().Match(status.getDesc()) is { Success: true } kept)
            {
                less++;
                if (!LowersElementDamage(status._attr, ParsePercent(kept)))
                    untrue.Add(status.getDesc());
            }
        }
        Assert.Empty(untrue);
        // If the wording changed and the patterns matched nothing, the list would be empty and the
        // test would pass without checking anything. These lower bounds prevent that.
        Assert.InRange(more, 100, int.MaxValue);
        Assert.InRange(less, 20, int.MaxValue);
    }

    /// <summary>A status of three percent each second must work six times in six seconds.</summary>
    [Fact]
    public void What_works_each_second_works_as_often_as_it_has_seconds()
    {
        var hero = SampleHero.Enter(_game.Game);
        // The caster gets attack and toxic damage of 100, so that statuses which work with the
        // strength of their caster have something to work with.
        var caster = new Monster(_game.Data._arrMonsterData[0]);
        (caster.GetAttr()._arrAttrVal[(int)eRoleAttr.eRAAttackMaxVal], caster.GetAttr()._arrAttrVal[(int)eRoleAttr.eRAToxicDamage]) = (100, 100);
        var wrong = new List<string>();
        // Statuses without a duration or a period have no number of times to compare, and those
        // with effect ids are left out.
        foreach (var status in _game.Data._arrStatusData.Where(static status => status is { _uContinueSecond: > 0, _nEffectLoopSecond: > 0, EffectIds: [] }))
        {
            // Half health and half mana leave room for changes in both directions.
            hero.ResetHp(hero.GetMaxHp() / 2);
            hero.ResetMp(hero.GetMaxMp() / 2);
            int times = 0;
            var (health, mana) = (hero.GetHp(), hero.GetMp());
            hero.GetRoleStatus().AddStatus(status._id, durationOverride: 0, unsaved: true, caster);
            // The body looks at the hero after each update, and lasts is read there too. So a
            // change in the same step in which the status ends is still counted before the loop
            // stops. Changes of health and mana in one step count as one time.
            for (bool lasts = true; lasts; hero.GetRoleStatus().Update(Clock.FixedStep))
            {
                times += (health, mana) == (hero.GetHp(), hero.GetMp()) ? 0 : 1;
                (health, mana, lasts) = (hero.GetHp(), hero.GetMp(), hero.GetRoleStatus().HasStatus(status._id));
            }
            if (times != MathF.Round(status._uContinueSecond / status._nEffectLoopSecond))
                wrong.Add($"{status._id} {status.getName()}: {times} times in {status._uContinueSecond} seconds");
        }
        Assert.Empty(wrong);
    }

    /// <summary>A share of an attribute that a hero doesn't have would be useless. An experienced hero must feel each lasting advantage.</summary>
    [Fact]
    public void No_lasting_advantage_is_in_vain()
    {
        var hero = SampleHero.Enter(_game.Game);
        var vain = new List<string>();
        foreach (var status in _game.Data._arrStatusData.Where(static status => status._hideFromUI && (More().IsMatch(status.getDesc()) || Less().IsMatch(status.getDesc()))))
        {
            hero.GetRoleStatus().RemoveStatus(status._id, count: 1); // the hero may already have it from his gear
            string before = DescribeAttributes();
            // Statuses given here stay, but each is compared only with the description taken just
            // before it.
            hero.GetRoleStatus().AddStatus(status._id, durationOverride: 0, unsaved: true, skillOwner: null);
            if (DescribeAttributes() == before)
                vain.Add($"{status._id} {status.getDesc()}");
        }
        Assert.Empty(vain);

        string DescribeAttributes()
        {
            hero.CalaculatePlayerAttr();
            // Two kinds are asked with an amount of 100, because a share of nothing would show no
            // gain. The rate of the element is added, so statuses that change only that rate are
            // noticed too.
            var worth = Enum.GetValues<eRoleAttr>().Where(static kind => kind is >= 0 and < eRoleAttr.eRAMax).Select(kind =>
                hero.GetAttr().GetValExt((uint)kind, kind is eRoleAttr.eRAExtMoney or eRoleAttr.eRAExtExp ? 100u : 0) + hero.GetRoleStatus().GetElementRate(kind));
            return string.Join(';', worth);
        }
    }

    /// <summary>True if a status raises an attribute of 100, or a share, by a percentage. Elements are judged by the damage of a blow.</summary>
    bool RaisesAttribute(StatusData status, float percent)
    {
        // Status 0 is the measurement without a status. The first element whose damage differs
        // decides alone: 1.2 million against 1 million gives 20, which must be the percentage
        // told.
        foreach (var element in DamageShares.Elements)
            if (GetElementDamage(element, status._id) / GetElementDamage(element, 0) - 1 is not 0 and var more)
                return Math.Abs(more * 100 - percent) < .01;
        // If no element reacts, the attributes are compared. The plain ones are 100 apart from
        // eRAAttackVal, so a raise by 20% shows as a gain of 20, or as .2 where the attribute is
        // itself a share. Either is accepted.
        RoleAttr plain = new(), raised = new();
        for (int i = 0; i < (int)eRoleAttr.eRAMax; i++)
            plain._arrAttrVal[i] = i == (int)eRoleAttr.eRAAttackVal ? 0 : 100;
        raised.Equip(plain);
        // A description that speaks of every 100 points is equipped 100 times, so the gain matches
        // the number it tells.
        raised.Equip(status._attr, status.getDesc().Contains("every 100 points", StringComparison.Ordinal) ? 100 : 1);
        for (uint i = 0; i < (int)eRoleAttr.eRAMax; i++)
            if (raised.GetVal(i) - plain.GetVal(i) is not 0 and var gain && (Math.Abs(gain - percent) < .01f || Math.Abs(gain - percent / 100) < .0001f))
                return true;
        return false;
    }

    double GetElementDamage(eRoleAttr element, uint status)
    {
        // Both monsters come from the same row for each call, so two results differ only by the
        // status.
        Monster attacker = new(_game.Data._arrMonsterData[0]), foe = new(_game.Data._arrMonsterData[0]);
        attacker.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, skillOwner: null);
        attacker.CalculateRoleAttr();
        // Set after the calculation, so that it isn't overwritten. The large value makes rounding
        // too small to disturb the comparison of two results.
        attacker.GetAttr()._arrAttrVal[(int)element] = 1e6f;
        return foe.CalculateElementDamage(attacker, element, enableDefault: true, blow: 0);
    }

    /// <summary>True if attributes lower the damage of an element by a percentage.</summary>
    bool LowersElementDamage(RoleAttr attr, float percent)
    {
        var role = new Monster(_game.Data._arrMonsterData[0]);
        // The attributes are added to a monster's own, and one element whose rate fits within .2
        // percentage points is enough.
        role.GetAttr().Equip(attr);
        return DamageShares.Elements.Any(element => Math.Abs(role.GetElementEscapeHurtRate(element, from: null) * 100 - percent) < .2f);
    }

    /// <summary>
    /// The tables write a point for decimals, so the parsing must not depend on the language of the
    /// machine.
    /// </summary>
    static float ParsePercent(Match said) => float.Parse(said.Groups[1].Value, CultureInfo.InvariantCulture);

    /// <summary>
    /// Finds a raise: "+12.5%" gives 12.5.
    /// </summary>
    [GeneratedRegex(@"\+([\d.]+)%")]
    private static partial Regex More();

    /// <summary>
    /// Finds a protection: "(damage -10%)" gives 10. The minus sign stays outside the group, so the
    /// number is positive.
    /// </summary>
    [GeneratedRegex(@"\(damage -([\d.]+)%\)")]
    private static partial Regex Less();

    /// <summary>
    /// Finds the strength of a blow: "150% of your attack" gives 150, to be compared with a share
    /// of 1.5.
    /// </summary>
    [GeneratedRegex(@"([\d.]+)% of your attack")]
    private static partial Regex OfAttack();
}
