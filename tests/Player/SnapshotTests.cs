/*
 * Saves a hero's builds into numbered slots with KeepSnapshot, changes back with UseSnapshot, and
 * compares what he wears, has learned and owns. xUnit makes a new instance of the class for each
 * test, so the constructor gives each one its own game and full hero, and Dispose ends that game.
 * The tests change the hero directly and then save, so the order of changes and saves decides what
 * a slot holds. DescribeBuild and CountItems reduce him to a string and a number that can be
 * compared before and after a switch.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

/// <summary>Saved builds, to which the hero can change back.</summary>
[Collection("game")]
public sealed class SnapshotTests : IDisposable
{
    readonly RealGame _real = new();
    readonly Player _hero;

    public SnapshotTests() => _real.Data.Hero = _hero = _real.CreateFullHero();

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Two_builds_change_places_and_nothing_is_lost_or_doubled()
    {
        _hero.ResetPackageOpenFlag(bInGame: false);
        // The reset puts the points back into _uLeaveAttrPoints, so the first build can have all
        // of them in strength and the second all in vitality.
        _hero.ResetAttrPoint();
        Assert.True(_hero.AssignPoints((eRoleAttr.eRAStrAttrVal, _hero._uLeaveAttrPoints.data)));
        uint jewel = _real.Data._arrItemData.First(static item => item._type == eItemType.eItemTypeGem)._id;
        var helmet = _hero.GetEquipPackage().GetItemByIdx(0)!;
        helmet._arrGem[0] = jewel;
        _hero.KeepSnapshot(0);
        string strong = DescribeBuild();

        _hero.ResetAttrPoint();
        Assert.True(_hero.AssignPoints((eRoleAttr.eRAVitAttrVal, _hero._uLeaveAttrPoints.data)));
        _hero.ResetSkillAttrPoint(bUnactiveSkill: false);
        _hero.SpawnItem(bSrcEquipmentPackage: true, 0, bTagEquipmentPackage: false, _hero.GetItemPackage().GetEmptySlotIdx());
        Assert.True(helmet.UnmountGem(_hero, idx: 0, tryTemp: true));
        _hero.SetCompanion(_hero._listPet[1]);
        _hero.KeepSnapshot(1);
        string tough = DescribeBuild();
        // Counted only now, because the jewel was written into the socket without being taken from
        // anywhere. Nothing is made or sold until both switches are done, so the number has to
        // stay the same.
        int things = CountItems();
        // The saved build still shows the jewel in the helmet while the real socket is empty:
        // WithSavedJewels must not put the jewel back.
        Assert.Equal((jewel, 0u), (_hero._arrSnapshot[0].WithSavedJewels(helmet, _hero)._arrGem[0], helmet._arrGem[0]));

        Assert.True(_hero.UseSnapshot(0, out string? gone) && gone is null);
        Assert.Equal((strong, things), (DescribeBuild(), CountItems()));
        Assert.True(_hero.UseSnapshot(1, out gone) && gone is null);
        Assert.Equal((tough, things), (DescribeBuild(), CountItems()));

        var again = Snapshot.Unpack(JsonNode.Parse(_hero._arrSnapshot[0].PackJsonData().ToJsonString()));
        Assert.Equal(_hero._arrSnapshot[0].PackJsonData().ToJsonString(), again.PackJsonData().ToJsonString());

        // The second build is worn without the helmet, so it lies in the storage, where SlotOf can
        // find it.
        _hero.Sell(_hero.GetItemPackage().SlotOf(helmet));
        Assert.True(_hero.UseSnapshot(0, out gone));
        Assert.Equal(("90053", false), (gone, _hero.HasChangedSince(0))); // a sold helmet never comes back, so it doesn't count as a change
    }

    [Fact]
    public void A_copy_of_the_current_build_does_not_become_the_current_one()
    {
        _hero.KeepSnapshot(0);
        _hero.KeepSnapshot(1);
        Assert.Equal(0u, _hero._curSnapshot.data);
        _hero.ResetAttrPoint();
        Assert.True(_hero.HasChangedSince(0));
        _hero.KeepSnapshot(1); // now the hero has left the first build
        Assert.Equal((1u, false), (_hero._curSnapshot.data, _hero._changeSnapshot));
    }

    [Fact]
    public void A_build_swaps_jewels_between_two_pieces_that_the_hero_wears()
    {
        uint[] jewels = [.. _real.Data._arrItemData.Where(static item => item._type == eItemType.eItemTypeGem).Take(2).Select(static item => item._id)];
        var (helmet, other) = (_hero.GetEquipPackage().GetItemByIdx(0)!, _hero.GetEquipPackage().GetItemByIdx(1)!);
        (helmet._arrGem[0], other._arrGem[0]) = (jewels[0], jewels[1]);
        _hero.KeepSnapshot(0);
        (helmet._arrGem[0], other._arrGem[0]) = (jewels[1], jewels[0]);
        _hero.KeepSnapshot(1);
        // Both jewels sit in worn pieces, so a correct switch only exchanges them; a spare copy
        // left in the storage would raise the count.
        int things = CountItems();
        Assert.True(_hero.UseSnapshot(0, out string? gone));
        Assert.True(_hero._firstTimeResetAttrPoints); // the free reset is used up
        Assert.Equal((null, jewels[0], jewels[1], things), (gone, helmet._arrGem[0], other._arrGem[0], CountItems()));

        // This socket now holds jewels[1], which the second build wants in the helmet. Unlike the
        // sold helmet in the first test, the lost jewel does count as a change.
        other._arrGem[0] = 0;
        Assert.True(_hero.UseSnapshot(1, out gone));
        Assert.Equal(("90031", true), (gone, _hero.HasChangedSince(1))); // a jewel of the build is gone
    }

    [Fact]
    public void What_a_pet_has_learned_stays_when_builds_are_saved_or_switched()
    {
        var pet = _hero._listPet[0];
        pet.Reset();
        _hero.KeepSnapshot(0);
        Learn();
        Assert.True(_hero.UseSnapshot(0, out _)); // the build that the hero already has
        Assert.Equal(7, pet._nCostPetFood.data);
        Learn();
        _hero.KeepSnapshot(1);
        // Slot 0 was saved when the counter stood at 0, so the 14 shows that a switch doesn't
        // bring back a lower number.
        Assert.True(_hero.UseSnapshot(0, out _));
        Assert.Equal(14, pet._nCostPetFood.data);

        void Learn() => pet._nCostPetFood.data += 7;
    }

    [Fact]
    public void A_build_shows_the_heros_power_when_he_last_used_it()
    {
        _hero.KeepSnapshot(0);
        uint before = _hero.GetFightVaule();
        _hero.AddGem(100_000);
        Assert.True(_hero.Strengthen(0, long.MaxValue));
        _hero.KeepSnapshot(1);
        Assert.True(_hero.GetFightVaule() > before);
        // Slot 0 isn't saved again after the strengthening, so its stored power must have been
        // brought up to date on the way.
        Assert.Equal(_hero.GetFightVaule(), _hero._arrSnapshot[0]._uFightVal);
    }

    /// <summary>
    /// Gear 0 is saved without an enchantment and gets path 1 later, which stays. Gear 1 is saved
    /// with path 0, gets path 1 and goes back to 0. So a saved path replaces a later one, but a
    /// saved NoDemon doesn't.
    /// </summary>
    [Fact]
    public void An_older_build_removes_no_later_enchantment()
    {
        _hero.ChangeEquimentDemon(0, IPlayer.NoDemon);
        _hero.ChangeEquimentDemon(1, 0);
        _hero.KeepSnapshot(0);
        _hero.ChangeEquimentDemon(0, 1);
        _hero.ChangeEquimentDemon(1, 1);
        Assert.True(_hero.UseSnapshot(0, out _));
        _hero.GetEquimentDemon(0, out _, out uint helmet);
        _hero.GetEquimentDemon(1, out _, out uint other);
        Assert.Equal((1u, 0u), (helmet, other));
    }

    [Fact]
    public void A_switch_of_builds_changes_the_enchantments_of_the_same_gear_at_once()
    {
        var helmet = _hero.GetEquipPackage().GetItemByIdx(0)!;
        _hero.KeepSnapshot(0);
        uint before = _hero.GetFightVaule();
        _hero.GetEquimentDemon(0, out _, out uint path);
        // 1 - path turns 0 into 1 and 1 into 0, so the helmet must start with one of these two
        // paths.
        Assert.True(_hero.ChooseEnchantPath(0, 1 - path));
        Assert.NotEqual(before, _hero.GetFightVaule());
        Assert.True(_hero.UseSnapshot(0, out _));
        Assert.Equal((helmet, before), (_hero.GetEquipPackage().GetItemByIdx(0), _hero.GetFightVaule()));
    }

    [Fact]
    public void Builds_can_be_switched_only_at_home()
    {
        Assert.True(_hero.CanHaveSnapshots);
        GameApplication.Instance.AsOnLayer(() => Assert.False(_hero.CanHaveSnapshots)); // the hero can't reach his storage from a layer
    }

    [Fact]
    public void A_build_brings_back_what_a_pet_had_learned_but_no_food_from_nowhere()
    {
        var pet = _hero._listPet[0];
        pet._nCostPetFood.data = 1000;
        _hero.KeepSnapshot(0);
        _hero.KeepSnapshot(1);
        foreach (var other in _hero._listPet)
            other.Reset();
        _hero.Gain(Resource.PetFood, 300 - _hero.GetItemAmount(Resource.PetFood)); // the refunded food is spent
        _hero.GetTempPackage().CreateNewItem(401001, 1, out _); // waits for room in the storage, where there is some now
        Assert.True(_hero.UseSnapshot(0, out _));
        // The build asks for 1000, but only 300 are left. What the pet gets back must leave the
        // storage, so both together still make 300.
        Assert.Equal(300, _hero.GetItemAmount(Resource.PetFood) + _hero._listPet.Sum(static one => one._nCostPetFood.data));
    }

    string DescribeBuild()
    {
        // Sorted, so that the same skills learned in another order give the same text.
        var skills = _hero.GetPlayerSkill().Learned.Where(static skill => !skill._TempleSkill).Select(static skill => skill._id).Order();
        var gear = _hero.GetEquipPackage().Items.Select(static item => $"{item._uInstanceID}:{item._arrGem[0]}");
        return $"{_hero._uStrVal} {_hero._uVitVal} {_hero._uLeaveAttrPoints} {string.Join(' ', skills)} {string.Join(' ', gear)} {string.Join(' ', _hero._listPet.Select(static pet => $"{pet._idPetData}{pet._bFollow}"))}";
    }

    /// <summary>
    /// A stack counts with its size and a filled socket as one more, so a helmet and a jewel make 2
    /// whether the jewel is loose or mounted.
    /// </summary>
    int CountItems() => _hero.GetItemPackage().Items.Concat(_hero.GetTempPackage().Items).Concat(_hero.GetEquipPackage().Items)
        .Sum(static item => (item.IsEmpty ? 0 : (int)item._uOverlayCnt) + Enumerable.Range(0, Item.MaxSockets).Count(socket => item._arrGem[socket] != 0));
}
