/*
 * Gives a new hero rewards in the situations where they could get lost or come twice: no free
 * slot, a restart, a second copy of something that can be owned once, and letters that hold gift
 * boxes. The constructor makes the hero and registers him with the game's data, so each test
 * begins with the same state. The tests then act through the packages, GetReward or the mail, and
 * compare counts before and after, because a new hero may already own some of the items.
 */
namespace Gloamhold.Tests;

/// <summary>Rewards of all kinds: nothing is lost, and nothing comes twice.</summary>
[Collection("game")]
public sealed class RewardTests : IDisposable
{
    const uint Blade = 111001, Potion = 401001, GearChest = 10000;

    readonly RealGame _game = new();
    readonly Player _hero = new();

    public RewardTests()
    {
        _game.Data.Hero = _hero;
        _hero.Create(null);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Rewards_without_room_wait_for_it_even_over_a_restart()
    {
        var bag = _hero.GetItemPackage();
        // The bag and then the temporary package are filled with single blades, so that a reward
        // finds no free slot in either.
        while (bag.GetEmptySlotAmount() > 0)
            bag.CreateNewItem(Blade, 1, out _);
        while (_hero.GetTempPackage().GetEmptySlotAmount() > 0)
            _hero.GetTempPackage().CreateNewItem(Blade, 1, out _);
        long before = _hero.GetItemAmount(Potion);
        _hero.GetReward(Potion, 1500, "test", GainKind.Bought);
        // False tells that the chest's contents could not be handed out; they have to wait like
        // the potions.
        Assert.False(_hero.OnDropTable(GearChest, ""));
        Assert.Equal(before, _hero.GetItemAmount(Potion), 998d); // 998: what may still fit onto the hero's stack
        const int Drunk = 3;
        // Drinking three takes the stack from 999 to 996, and the next UpdateFix fills it up with
        // three of the waiting potions.
        bag.DelItem(Potion, Drunk);
        _hero.UpdateFix(.02f);
        Assert.Equal(999, _hero.GetItemAmount(Potion)); // potions that join a stack need no free slot

        // The second hero knows just what the save holds, so rewards that still wait must be part
        // of it.
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        // The bag and the storage are numbered in one row, so this frees the blades' places in
        // both.
        for (uint place = 0; place < CommonDefine._packageSize + CommonDefine._storeSize; place++)
            if (again.GetItemPackage().GetItemByIdx((int)place)?._idData == Blade)
                again.GetItemPackage().RemoveItemBySlot(place);
        // Three updates give the waiting things more than one chance to move in.
        for (int step = 0; step < 3; step++)
            again.UpdateFix(.02f);
        // All 1500 potions less the three drunk must have arrived, with up to three more from the
        // chest.
        Assert.InRange(again.GetItemAmount(Potion), before + 1500 - Drunk, before + 1503 - Drunk); // the chest may contain potions too
        Assert.Contains(again.GetItemPackage().Items, static item => item._itemData?.isEquipment() == true);
    }

    [Fact]
    public void The_hero_has_a_skin_from_a_surprise_at_once()
    {
        const uint Poke = 402053, Bedsheet = 10001, Clothes = 415001;
        // A thousand surprises make it all but certain that the bedsheet is among them.
        _hero.GetReward(Poke, 1000, "test");
        // The clothes must be used up at once, so none may lie in the bag.
        Assert.Equal((true, 0), (_hero.HaveGetSkin(Bedsheet), _hero.GetItemAmount(Clothes)));
    }

    [Fact]
    public void A_second_pet_ride_skin_or_frame_of_a_kind_is_exchanged()
    {
        foreach (var kind in new[] { eItemEffectType.eItemEffectPetItem, eItemEffectType.eItemEffectTypeRideItem, eItemEffectType.eItemEffectTypeSkin, eItemEffectType.eItemEffectTypeHeadFrame })
        {
            var thing = _game.Data._arrItemData.First(item => item._effectType == kind);
            var exchanged = new List<(uint, uint, long)>();
            _game.Game.Exchanged = (twin, becomes, count) => exchanged.Add((twin, becomes, count));
            // Counted anew for each kind, since an earlier kind may have been exchanged for the
            // same item.
            long before = _hero.GetItemAmount(thing._exchangeID);
            for (int time = 0; time < 2; time++)
            {
                // In the second pass this proves that the first copy was accepted without an
                // exchange.
                Assert.Empty(exchanged);
                _hero.GetItemPackage().CreateNewItem(thing._id, 1, out _);
                Assert.True(_hero.GetItemPackage().UseItem(_hero, thing._id));
                Assert.Equal(0, _hero.GetItemAmount(thing._id));
            }
            // One entry in all: the second copy alone was exchanged, and the game was told about
            // it once.
            Assert.Equal([(thing._id, thing._exchangeID, (long)thing._exchangeCount.data)], exchanged);
            Assert.Equal(before + thing._exchangeCount.data, _hero.GetItemAmount(thing._exchangeID));
        }
    }

    [Fact]
    public void The_second_of_two_equal_pets_in_one_mail_is_exchanged()
    {
        var egg = _game.Data._arrItemData.First(static item => item._effectType == eItemEffectType.eItemEffectPetItem);
        for (int letter = 0; letter < 2; letter++)
            _hero.SendMail(_eLocalMailID.Gifts, title: 1, content: 1, new CItemInfo(egg._id, 1)); // the second letter takes over the gifts of the first
        long before = _hero.GetItemAmount(egg._exchangeID);
        // Both eggs come out of one call, so the second must already see the pet that the first
        // has brought.
        _hero.TakeMails([_hero.GetMailByID((uint)_eLocalMailID.Gifts)!]);
        Assert.Equal((true, before + egg._exchangeCount.data), (_hero.HasPetType(egg._effectData0), _hero.GetItemAmount(egg._exchangeID)));
    }

    [Fact]
    public void A_letter_can_hold_whole_gift_boxes()
    {
        const uint GiftBox = 42, LunchBox = 60, EyesBox = 21, Eye = 201034; // the count of a gift box is the id of its contents
        var (food, eyes) = (_hero.GetPetFood(), _hero.GetItemAmount(Eye));
        // A gift of item 42 with the count 60 is one box with the contents of box 60, not sixty
        // boxes.
        _hero.SendMail(_eLocalMailID.Gifts, title: 1, content: 1, new CItemInfo(GiftBox, (int)LunchBox), new CItemInfo(GiftBox, (int)EyesBox));
        List<CItemInfo> got = [];
        _hero.TakeMails([_hero.GetMailByID((uint)_eLocalMailID.Gifts)!], gifts => got = gifts);
        Assert.Contains((Eye, 8), got.Select(static gift => (gift._uItemID, gift._nItemNum))); // the contents, not the boxes
        Assert.Equal((food + 100, eyes + 8), (_hero.GetPetFood(), _hero.GetItemAmount(Eye)));
        Assert.Equal((18u, 0u), (_hero._uVipPoint.data, _hero._uCost.data)); // the boxes bring VIP points, but the hero hasn't spent anything
    }
}
