namespace Gloamhold;

// How deep he has come, how high in the tower, and how he stands among others.
public sealed partial class Player
{
    const int DailyTokens = 5;
    const uint LayersAChest = 10;

    [Saved(Needed = true)] public RandomData._UINT _uMaxMapLevel;

    /// <summary>How many of the gifts for his depth he has had, and the layer of the last gear that came so.</summary>
    [Saved] public RandomData._UINT _uExploreLevelRewardStep, _mapEquip;

    /// <summary>He holds the key to this layer's locked door.</summary>
    [Saved] public RandomData._UINT _uLockDoorKey;

    /// <summary>What may happen on this layer.</summary>
    [Saved("_listlayerevent")] public readonly List<uint> _ListLayerEvent = [];

    [Saved] public RandomData._UINT _uTowerPVELevMax, _uTowerPVELev;

    /// <summary>What he has left from one floor of the tower to the next.</summary>
    [Saved] public RandomData._INT64 _uTowerPVEHP, _uTowerPVEMP;

    /// <summary>His place in the arena, which he may not have yet, and the best one that he ever had.</summary>
    [Saved] public RandomData._UINT _uPVPRank = uint.MaxValue.Guarded(), _uPVPRankMax;

    /// <summary>When the arena last rewarded him, and showed him other foes.</summary>
    [Saved] public RandomData._UINT _uPVPGetRewardTime, _uLastFlashPVPTargetListTime;

    /// <summary>His other places, as the server last told them; 0 before that.</summary>
    public RandomData._UINT _uExploreMapLevelRank, _uPowerRank;

    /// <summary>Fights for mines that he has left today, how many he has bought, and what he has read of the great war.</summary>
    [Saved] public RandomData._INT _mineChallenge, _mineChallengeBuyTimes, _worldMineChallengeBuyTimes, _worldMineChallengeExCount;
    [Saved("worldMineWarLog")] public RandomData._UINT _worldMineWarLog;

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
