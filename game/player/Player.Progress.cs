namespace Gloamhold;

// How deep he has come, and what he has had for it.
public sealed partial class Player
{
    const uint LayersAChest = 10;

    [Saved(Needed = true)] public RandomData._UINT _uMaxMapLevel;

    /// <summary>How many of the gifts for his depth he has had, and the layer of the last gear that came so.</summary>
    [Saved] public RandomData._UINT _uExploreLevelRewardStep, _mapEquip;

    /// <summary>Runs that he began, and layers that he entered.</summary>
    [Saved] public RandomData._UINT _uExploreTimes, _uEnterLevelTimes;

    /// <summary>He holds the key to this layer's locked door.</summary>
    [Saved] public RandomData._UINT _uLockDoorKey;

    public override bool IsMoving() => GameApplication.Instance.Run?.IsWalking == true;

    public uint GetMaxMapLev() => _uMaxMapLevel.data;

    /// <summary>True if he has never been so deep.</summary>
    public bool SetMaxMapLev(uint lev)
    {
        if (lev <= GetMaxMapLev())
            return false;
        _uMaxMapLevel.data = lev;
        _bAutoReflashShop |= lev % LayersAChest == 0;
        if (lev % ProudLayers == 0)
            Boast("maplevel", ("level", lev));
        return true;
    }

    /// <summary>Every ten layers a chest waits for him; this is the next one, by its drop table.</summary>
    public uint LayerChest => (uint)DataManager.Instance().GetGameConfig()._exploreLevelRewardDropTableBeginID + _uExploreLevelRewardStep.data;

    /// <summary>The layer behind which it stands.</summary>
    public uint LayerChestAt => (_uExploreLevelRewardStep.data + 1) * LayersAChest;

    /// <summary>The layer that he must reach to open it. Behind the last one there is no other.</summary>
    public uint LayerChestOpens => Math.Min(LayerChestAt + 1, (uint)DataManager.Instance().GetGameConfig()._maxMapLevel);

    public bool IsLayerChestOpen => GetMaxMapLev() >= LayerChestOpens && DataManager.Instance().GetDropTableData(LayerChest) is not null;

    /// <summary>Takes what is in the chest; it stands in <see cref="_dropItems"/>. False if it is shut, or his bag too full.</summary>
    public bool TakeLayerChest()
    {
        if (!IsLayerChestOpen || GetItemPackage().GetEmptySlotAmount() < DataManager.Instance().GetDropTableData(LayerChest)!.GetMaxItemCnt())
            return false;
        _dropItems.Clear();
        OnDropTable(LayerChest, "", promised: true);
        _uExploreLevelRewardStep.data++;
        DataManager.Instance().SaveUserData();
        return true;
    }
}
