namespace Gloamhold;

// What lies at hand and in his storage, and his soul dust.
public sealed partial class Player
{
    /// <summary>All things that he can reach where he is.</summary>
    public IEnumerable<Item> Reach => _itemPackage.Items.Take((int)GetPackageSize())
        .Concat(GameApplication.Instance.IsInGame ? [] : _itemPackage.Items.Skip(CommonDefine._packageSize))
        .Where(static item => item._itemData is not null);

    /// <summary>All gear that he can reach: what he wears first, then the rest, the best first.</summary>
    public IEnumerable<Item> Gear => _equipPackage.Items.Concat(Reach.OrderByDescending(static item => CalaculateFightValue(item._itemAttr, true)))
        .Where(static item => item._itemData?.isEquipment() == true);

    public IEnumerable<Item> Stored => _itemPackage.Items.Skip(CommonDefine._packageSize).Where(static item => item._itemData is not null);

    /// <summary>How many places of the storage are taken, or would be: also what waits in the bag for room there counts.</summary>
    public uint StorageUse => _itemPackage.GetFillItemSlotAmount(true, false) + _itemPackage.GetFillItemSlotAmount(false, true);

    /// <summary>The kinds of dust that the gear of the layers leaves which he has seen, and any other that he has.</summary>
    public IEnumerable<uint> KnownDusts => Dusts().Where(dust => GetItemAmount(dust) > 0 || Resource.GradeOf(dust) <= HighestTier);

    /// <summary>The highest tier of gear that lies where he has been.</summary>
    public uint HighestTier => (uint)Array.FindLastIndex(DataManager.Instance().GetGameConfig()._arrEquipLayer, layer => layer > 0 && GetMaxMapLev() >= layer) + 1;

    /// <summary>Throws away what has perished, takes in what he need not carry about, and puts all in order.</summary>
    public void TidyStorage()
    {
        ClearPerished(GameApplication.Instance.GetServerTime());
        CleanupToStorepackage();
        _itemPackage.Cleanup(false);
    }

    /// <summary>What all his dust of a kind sells for.</summary>
    public (uint Id, long Amount) GetDustPrice(uint dust) => DataManager.Instance().GetItemData(dust) is { Price: var (id, each) } ? (id, each * GetItemAmount(dust)) : default;

    public void SellDust(uint dust)
    {
        if (GetDustPrice(dust) is not { Amount: > 0 } price)
            return;
        GetReward(dust, -GetItemAmount(dust), nameof(SellDust));
        GetReward(price.Id, price.Amount, nameof(SellDust), GainKind.Promised);
    }
}
