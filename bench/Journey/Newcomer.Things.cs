using Gloamhold.Server;

namespace Gloamhold.Bench;

// What the simulated player lets the hero carry, wear and learn.
public sealed partial class Newcomer
{
    const int FewFlasks = 5, ManyFlasks = 30;
    const uint Parcel = 402052;

    static readonly eRoleAttr[] _points = [eRoleAttr.eRAStrAttrVal, eRoleAttr.eRAVitAttrVal];

    static readonly uint[] _potions = [401001, 401002, 401003], _manaPotions = [401011, 401012, 401013];

    /// <summary>Gold Eyes and Artisan Stones, which improve gear.</summary>
    static readonly uint[] _betters = [201034, 201035];

    /// <summary>Soups that make the hero stronger for a while.</summary>
    static readonly uint[] _soups = [402011, 402012];

    /// <summary>The number of potions that the player buys: as many as the layer has cost, within limits.</summary>
    int WantedFlasks => Math.Clamp(_story.Potions, FewFlasks, ManyFlasks);

    long Flasks => _potions.Sum(Hero.CountInBag);

    bool Drink()
    {
        long had = Flasks;
        foreach (uint potion in _potions)
            if (Flasks == had)
                Hero.UseAtHand(potion); // does nothing while the last potion still works
        _story.Potions += (int)(had - Flasks);
        return Flasks < had;
    }

    /// <summary>Called between two ways. Takes all that the game offers on the layer: points, skills, gifts, missions and parcels.</summary>
    void Tidy()
    {
        if (Hero.GetHp() == 0)
            return;
        if (Hero.GetLevel() > _level)
        {
            (_story.LongestLevel, _rose, _level) = (Math.Max(_story.LongestLevel, Now - _rose), Now, Hero.GetLevel());
            while (Hero.AssignPoints((_points[Hero._uLeaveAttrPoints.data % 2], 1)))
            {
            }
            foreach (uint family in RivalBuild.Skills)
                while (Hero.Learn(family))
                {
                }
            Wait(Window);
        }
        while (Hero.TakeDepthGift() is not null)
        {
        }
        foreach (var mission in Hero.GetTask().Current.ToArray())
            if (Hero.GetTask().CanFinishTask(mission.Data._id))
            {
                Wait(Window);
                Gain("missions", () => Hero.GetTask().FinishTask(mission.Data._id));
            }
        Hero.GrowPlaces(bag: true);
        Gain("parcels", () =>
        {
            for (long closed = Hero.CountInBag(Parcel); closed > 0; closed--)
                Hero.UseAtHand(Parcel);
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
                Hero.SpawnItem(false, place, true, (int)data._subType);
                if (bag.Items[place] is { IsEmpty: false } old)
                    Hero.MoveJewels(old, Hero._equipPackage.GetItemByIdx((int)data._subType)!);
                _story.Worn++;
                Wait(Window);
            }
        if (bag.GetEmptySlotAmount() > 0)
            return;
        _story.Full++;
        Wait(Window);
        Sell(Hero.GetPackageSize());
    }

    bool IsBetter(Item item, int slot) => Hero.GetLevel() >= item._itemData!._uUseLimitLevel && (Hero._equipPackage.GetItemByIdx(slot) is not { IsEmpty: false } || Hero.GainFrom(item) > 0);

    void Sell(uint places) => Gain("sold", () =>
    {
        for (int place = 0; place < places; place++)
            if (Hero.GetItemPackage().Items[place]._itemData?.isEquipment() == true)
                Hero.Sell(place);
    });
}
