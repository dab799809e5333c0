namespace Gloamhold;

// The items within the hero's reach, his storage and his soul dust.
public sealed partial class Player
{
    /// <summary>All items that the hero can use now: those in the bag, and at home those in the storage too.</summary>
    public IEnumerable<Item> ReachableItems => _itemPackage.Items.Take((int)GetPackageSize())
        .Concat(GameApplication.Instance.IsInGame ? [] : _itemPackage.Items.Skip(CommonDefine._packageSize))
        .Where(static item => item._itemData is not null);

    /// <summary>All gear within the hero's reach: first what he wears, then the rest, the best first.</summary>
    public IEnumerable<Item> ReachableGear => _equipPackage.Items.Concat(ReachableItems.OrderByDescending(static item => CalaculateFightValue(item._itemAttr, bEquipment: true)))
        .Where(static item => item._itemData?.isEquipment() == true);

    public IEnumerable<Item> StoredItems => _itemPackage.Items.Skip(CommonDefine._packageSize).Where(static item => item._itemData is not null);

    /// <summary>The number of filled slots in the storage, including those for items that still wait in the bag.</summary>
    public uint StorageSlotsUsed => _itemPackage.GetFillItemSlotAmount(bItemPackage: true, bIncludeConsumeType: false) + _itemPackage.GetFillItemSlotAmount(bItemPackage: false, bIncludeConsumeType: true);

    /// <summary>The kinds of soul dust that gear from the hero's layers leaves, and any other that he has.</summary>
    public IEnumerable<uint> KnownSoulDusts => Dusts().Where(dust => GetItemAmount(dust) > 0 || Resource.GradeOf(dust) <= HighestGearGrade);

    /// <summary>The highest grade of gear on the layers that the hero has reached.</summary>
    public uint HighestGearGrade => (uint)Array.FindLastIndex(DataManager.Instance().GetGameConfig()._arrEquipLayer, layer => layer > 0 && GetMaxMapLev() >= layer) + 1;

    /// <summary>Removes expired items, moves items from the bag into the storage, and sorts both.</summary>
    public void TidyStorage()
    {
        RemoveExpiredItems(GameApplication.Instance.GetServerTime());
        CleanupToStorepackage();
        _itemPackage.Cleanup(bItempackage: false);
    }

    /// <summary>Returns what all soul dust of a kind brings when it is sold.</summary>
    public (uint Id, long Amount) GetDustPrice(uint dust) => DataManager.Instance().GetItemData(dust) is { Price: var (id, each) } ? (id, each * GetItemAmount(dust)) : default;

    public void SellDust(uint dust)
    {
        if (GetDustPrice(dust) is not { Amount: > 0 } price)
            return;
        GetReward(dust, -GetItemAmount(dust), nameof(SellDust));
        GetReward(price.Id, price.Amount, nameof(SellDust), GainKind.Promised);
    }
}
