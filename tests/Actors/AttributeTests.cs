/*
 * Checks how a hero's points, gear and other belongings add up to attributes and to the fight
 * value, using the tables of a RealGame. The tests change the hero's data directly and then call
 * CalaculatePlayerAttr, since the results are read only after a new calculation. Taking something
 * away must undo exactly what it brought.
 */
using static Gloamhold.eRoleAttr;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class AttributeTests : IDisposable
{
    readonly RealGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Points_make_a_hero_stronger_each_in_its_way()
    {
        // One hero serves all five calls, because each call overwrites all four kinds of points
        // before it calculates. Against the first line, ten points of strength bring 50 health, 10
        // to 20 attack and .01 critical rate.
        var hero = new Player();
        Assert.Equal("340 45 22-34 12 0 0", DescribeWith(0, 0, 0, 0));
        Assert.Equal("390 45 32-54 12 0 10", DescribeWith(10, 0, 0, 0));
        Assert.Equal("340 145 22-34 22 0 0", DescribeWith(0, 10, 0, 0));
        Assert.Equal("340 45 32-44 12 15 0", DescribeWith(0, 0, 10, 0));
        Assert.Equal("490 45 22-34 12 0 0", DescribeWith(0, 0, 0, 10));

        // Health, mana, attack, magic, and thousandths of dodging and of critical blows.
        string DescribeWith(uint strength, uint intellect, uint agility, uint vitality)
        {
            (hero._uStrVal.data, hero._uIntVal.data, hero._uAgiVal.data, hero._uVitVal.data) = (strength, intellect, agility, vitality);
            hero.CalaculatePlayerAttr();
            var attr = hero.GetAttr();
            return FormattableString.Invariant($"{attr.GetVal(eRAHpVal)} {attr.GetVal(eRAMpVal)} {attr.GetVal(eRAAttackMinVal)}-{attr.GetVal(eRAAttackMaxVal)} {attr.GetVal(eRAMagicVal)} {1000 * attr.GetVal(eRADodgeRating):0} {1000 * attr.GetVal(eRADuntRate):0}");
        }
    }

    [Fact]
    public void Each_step_of_a_suit_brings_something_until_it_is_taken_off()
    {
        var hero = new Player();
        // The suit is whichever one the item table names first. Keeping one piece for each subtype
        // lets all of them be worn together, as the subtype is also the slot.
        uint suit = _game.Data._arrItemData.First(static item => item._idSuit != 0)._idSuit;
        var pieces = _game.Data._arrItemData.Where(item => item._idSuit == suit).DistinctBy(static item => item._subType).ToList();
        List<uint> expected = [];
        for (int worn = 1; worn <= pieces.Count; worn++)
        {
            hero.GetEquipPackage().CreateNewItem(pieces[worn - 1]._id, 1, out _, (int)pieces[worn - 1]._subType);
            // Not every number of worn pieces has a step. Where there is none, the list of
            // expected advantages stays as it was.
            if (_game.Data.GetSuitData(suit, (uint)worn) is { } step)
                expected.Add(step._idRight);
            hero.CalaculatePlayerAttr();
            hero.CalaculatePlayerAttr(); // calculating twice must change nothing
            Assert.Equal(expected, GetSuitAdvantages());
        }
        // Guards against a suit with a single step, for which the loop would prove little.
        Assert.True(expected.Count > 1);
        for (uint slot = 0; slot < IPlayer.GearSlots; slot++)
            hero.GetEquipPackage().RemoveItemBySlot(slot);
        hero.CalaculatePlayerAttr();
        Assert.Empty(GetSuitAdvantages());

        // Leaves out empty entries and the advantages that the pieces bring by themselves, so that
        // only those of the suit remain.
        IEnumerable<uint> GetSuitAdvantages() => hero.GetRoleRight().GetEquipmentRight().Select(static right => right._id).Where(id => id != 0 && !pieces.Exists(piece => piece._strRight.Contains(id)));
    }

    [Fact]
    public void What_a_hero_owns_counts_until_it_is_gone()
    {
        // Both heroes get the same level and points, so whatever the full hero has beyond the
        // plain one comes from belongings, skills and advantages.
        var (full, plain) = (_game.CreateFullHero(), new Player());
        (plain._uLevel, plain._uStrVal, plain._uIntVal, plain._uAgiVal, plain._uVitVal) = (full._uLevel, full._uStrVal, full._uIntVal, full._uAgiVal, full._uVitVal);
        plain.CalaculatePlayerAttr();
        uint least = plain.GetFightVaule();
        var losses = new (string What, Action Lose)[]
        {
            ("wings", () => full._uWingLevel = 0),
            ("pets", () =>
            {
                full._listPet.Clear();
                full.OnChangeFollowPet();
            }),
            ("rides", full._dicRide.Clear),
            ("an artifact", () => full.MountArtifact(null)),
            ("strengthening", () =>
            {
                for (uint slot = 0; slot < IPlayer.GearSlots; slot++)
                    full.SetEquipmentStrengthen(slot, 0);
            }),
            ("gear", () =>
            {
                for (uint slot = 0; slot < IPlayer.GearSlots; slot++)
                    full.GetEquipPackage().RemoveItemBySlot(slot);
            }),
        };
        // The losses add up: each is measured on a hero who already lacks everything before it in
        // the list, and each must lower the fight value by itself.
        foreach (var (what, lose) in losses)
        {
            full.CalaculatePlayerAttr();
            uint before = full.GetFightVaule();
            lose();
            full.CalaculatePlayerAttr();
            Assert.True(full.GetFightVaule() < before, $"{what} counted for nothing");
        }
        full.GetPlayerSkill().ForgetAll(gifts: false);
        full.GetPlayerSkill().ForgetAll(gifts: true);
        full.GetRoleRight().OnEvent(_eRightEvent.Temple);
        full.GetRoleRight().OnEvent(_eRightEvent.Ever);
        full.CalaculatePlayerAttr();
        // Exact equality shows that nothing is left behind, neither from the losses above nor from
        // skills and advantages.
        Assert.Equal(least, full.GetFightVaule());
    }
}
