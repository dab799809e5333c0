namespace Gloamhold;

// VIP levels. The hero claims them one by one.
public sealed partial class Player
{
    /// <summary>The VIP level that the hero can claim now; null if he lacks the points.</summary>
    public CVipLevelData? NextVipLevel => NeedUpgradeVipLevel() ? DataManager.Instance().GetVipLevelData(_uVipRewardLv.data + 1) : null;

    /// <summary>Gives the hero the rewards, advantages and skins of his next VIP level. Returns false if there is none, or no room in the bag.</summary>
    public bool TakeVipLevel()
    {
        if (NextVipLevel is not { } level || Refuses(level._ListReward))
            return false;
        _uVipRewardLv.data = level._idLevel;
        _uVipLevel.data = Math.Max(_uVipLevel.data, level._idLevel);
        foreach (var gift in level._ListReward)
            GetReward(gift._uItemID, gift._nItemNum, nameof(TakeVipLevel), GainKind.Bought);
        GainWithAllowances(AddVipLevelRight);
        BeginServices(); // some levels give a service forever
        TakeSkins(SkinSource.Vip, _uVipLevel.data);
        SetAttrNeedCalculate();
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Gives the hero those advantages of his claimed VIP levels that he doesn't have yet.</summary>
    void AddVipLevelRight()
    {
        var levels = DataManager.Instance()._dicVipLevelData.Values.Where(level => level._idLevel <= _uVipRewardLv.data);
        foreach (var same in levels.SelectMany(static level => level._ListRight).GroupBy(static right => right))
            for (int held = _roleRight._arrRightList.Count(right => right._id == same.Key); held < same.Count(); held++)
                _roleRight.AddRight(same.Key, _eRightEvent.Ever);
    }
}
