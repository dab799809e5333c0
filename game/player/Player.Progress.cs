namespace Gloamhold;

// How deep the hero has been, and the chests that he gets for it.
public sealed partial class Player
{
    const uint LayersPerChest = 10;

    [Saved(Needed = true)] public RandomData._UINT _uMaxMapLevel;

    /// <summary>The number of layer chests that the hero has opened, and the layer of the last gear that he got for his depth.</summary>
    [Saved] public RandomData._UINT _uExploreLevelRewardStep, _mapEquip;

    /// <summary>The number of runs begun, and of layers entered.</summary>
    [Saved] public RandomData._UINT _uExploreTimes, _uEnterLevelTimes;

    /// <summary>1 if the hero has the key to the locked door of this layer.</summary>
    [Saved] public RandomData._UINT _uLockDoorKey;

    public override bool IsMoving() => GameApplication.Instance.Run?.IsWalking == true;

    public uint GetMaxMapLev() => _uMaxMapLevel.data;

    /// <summary>Records a new deepest layer. Returns false if the hero has been that deep before.</summary>
    public bool SetMaxMapLev(uint lev)
    {
        if (lev <= GetMaxMapLev())
            return false;
        _uMaxMapLevel.data = lev;
        _bAutoReflashShop |= lev % LayersPerChest == 0; // every ten layers, the shop's gold shelf gets new goods
        if (lev % FeatLayerInterval == 0)
            AnnounceFeat("maplevel", ("level", lev));
        return true;
    }

    /// <summary>The drop table of the next layer chest. There is one chest for every ten layers.</summary>
    public uint LayerChestDropTable => (uint)DataManager.Instance().GetGameConfig()._exploreLevelRewardDropTableBeginID + _uExploreLevelRewardStep.data;

    /// <summary>The layer that the next layer chest rewards: 10, 20 and so on.</summary>
    public uint LayerChestAt => (_uExploreLevelRewardStep.data + 1) * LayersPerChest;

    /// <summary>The layer that the hero must reach to open the next layer chest: the layer below the one it rewards, or the last layer of all.</summary>
    public uint LayerChestUnlocksAt => Math.Min(LayerChestAt + 1, (uint)DataManager.Instance().GetGameConfig()._maxMapLevel);

    public bool IsLayerChestOpen => GetMaxMapLev() >= LayerChestUnlocksAt && DataManager.Instance().GetDropTableData(LayerChestDropTable) is not null;

    /// <summary>Opens the next layer chest and lists its contents in <see cref="_dropItems"/>. Returns false if it is locked or the bag is too full.</summary>
    public bool TakeLayerChest()
    {
        if (!IsLayerChestOpen || GetItemPackage().GetEmptySlotAmount() < DataManager.Instance().GetDropTableData(LayerChestDropTable)!.GetMaxItemCnt())
            return false;
        _dropItems.Clear();
        OnDropTable(LayerChestDropTable, "", promised: true);
        _uExploreLevelRewardStep.data++;
        DataManager.Instance().SaveUserData();
        return true;
    }
}
