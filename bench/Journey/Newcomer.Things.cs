using Gloamhold.Server;

namespace Gloamhold.Bench;

// What the simulated player lets the hero carry, wear and learn.
public sealed partial class Newcomer
{
    const int MinPotions = 5, MaxPotions = 30;
    const uint Parcel = 402052;

    static readonly eRoleAttr[] _pointAttributes = [eRoleAttr.eRAStrAttrVal, eRoleAttr.eRAVitAttrVal];

    static readonly uint[] _potions = [401001, 401002, 401003], _manaPotions = [401011, 401012, 401013];

    /// <summary>Gold Eyes and Artisan Stones, which improve gear.</summary>
    static readonly uint[] _gearImprovers = [201034, 201035];

    /// <summary>Soups that make the hero stronger for a while.</summary>
    static readonly uint[] _soups = [402011, 402012];

    /// <summary>The number of potions that the player buys: as many as the layer has cost, within limits.</summary>
    int WantedPotions => Math.Clamp(_statistics.Potions, MinPotions, MaxPotions);

    long CarriedPotions => _potions.Sum(Hero.CountReachable); // those in the bag, and at home those in the storage too

    bool Drink()
    {
        long had = CarriedPotions;
        foreach (uint potion in _potions)
            if (CarriedPotions == had)
                Hero.UseReachable(potion); // does nothing while the last potion still works
        _statistics.Potions += (int)(had - CarriedPotions);
        return CarriedPotions < had;
    }

    /// <summary>Called between two walks. Takes all that the game offers on the layer: points, skills, gifts, missions and parcels.</summary>
    void TakeOffers()
    {
        if (Hero.GetHp() == 0)
            return;
        if (Hero.GetLevel() > _level)
        {
            (_statistics.LongestLevel, _levelStart, _level) = (Math.Max(_statistics.LongestLevel, Now - _levelStart), Now, Hero.GetLevel());
            while (Hero.AssignPoints((_pointAttributes[Hero._uLeaveAttrPoints.data % 2], 1)))
            {
            }
            foreach (uint family in RivalBuild.SkillOrder)
                while (Hero.Learn(family))
                {
                }
            Wait(WindowSeconds);
        }
        while (Hero.TakeDepthGift() is not null)
        {
        }
        foreach (var mission in Hero.GetTask().Current.ToArray())
            if (Hero.GetTask().CanFinishTask(mission.Data._id))
            {
                Wait(WindowSeconds);
                RecordGold("missions", () => Hero.GetTask().FinishTask(mission.Data._id));
            }
        Hero.OpenReachedSlots(bag: true); // the hero's depth opens more slots of the bag
        RecordGold("parcels", () =>
        {
            for (long closed = Hero.CountReachable(Parcel); closed > 0; closed--)
                Hero.UseReachable(Parcel);
        });
        Dress();
    }

    /// <summary>Puts on better gear, and sells the rest when the bag is full.</summary>
    void Dress()
    {
        var bag = Hero.GetItemPackage();
        for (int place = 0; place < Hero.GetPackageSize(); place++)
            if (bag.Items[place] is { IsEmpty: false, _itemData: { } data } item && data.isEquipment() && IsBetter(item, (int)data._subType))
            {
                Hero.SpawnItem(bSrcEquipmentPackage: false, place, bTagEquipmentPackage: true, (int)data._subType); // puts the item on
                if (bag.Items[place] is { IsEmpty: false } old)
                    Hero.MoveJewels(old, Hero._equipPackage.GetItemByIdx((int)data._subType)!);
                _statistics.Worn++;
                Wait(WindowSeconds);
            }
        if (bag.GetEmptySlotAmount() > 0)
            return;
        _statistics.Full++;
        Wait(WindowSeconds);
        Sell(Hero.GetPackageSize());
    }

    bool IsBetter(Item item, int slot) => Hero.GetLevel() >= item._itemData!._uUseLimitLevel && (Hero._equipPackage.GetItemByIdx(slot) is not { IsEmpty: false } || Hero.PowerGainOf(item) > 0);

    void Sell(uint places) => RecordGold("sold", () =>
    {
        for (int place = 0; place < places; place++)
            if (Hero.GetItemPackage().Items[place]._itemData?.isEquipment() == true)
                Hero.Sell(place);
    });
}
