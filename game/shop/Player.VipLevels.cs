namespace Gloamhold;

// The levels of service: he claims them one by one.
public sealed partial class Player
{
    /// <summary>The level that he can claim now; null if his points don't reach it.</summary>
    public CVipLevelData? NextVipLevel => NeedUpgradeVipLevel() ? DataManager.Instance().GetVipLevelData(_uVipRewardLv.data + 1) : null;

    /// <summary>Gives him the rewards, rights and skins of his next level. False if there is none, or no room for it.</summary>
    public bool TakeVipLevel()
    {
        if (NextVipLevel is not { } level || Refuses(level._ListReward))
            return false;
        _uVipRewardLv.data = level._idLevel;
        _uVipLevel.data = Math.Max(_uVipLevel.data, level._idLevel);
        foreach (var gift in level._ListReward)
            GetReward(gift._uItemID, gift._nItemNum, nameof(TakeVipLevel), GainKind.Bought);
        WithAllowances(AddVipLevelRight);
        BeginServices(); // some levels bring one for ever
        TakeSkins(SkinSource.Vip, _uVipLevel.data);
        SetAttrNeedCalculate();
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Gives him what the levels bring that he has claimed, as far as he doesn't have it.</summary>
    void AddVipLevelRight()
    {
        var levels = DataManager.Instance()._dicVipLevelData.Values.Where(level => level._idLevel <= _uVipRewardLv.data);
        foreach (var same in levels.SelectMany(static level => level._ListRight).GroupBy(static right => right))
            for (int held = _roleRight._arrRightList.Count(right => right._id == same.Key); held < same.Count(); held++)
                _roleRight.AddRight(same.Key, _eRightEvent.Ever);
    }
}
