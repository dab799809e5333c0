namespace Gloamhold;

// Rewards for watching films, each with a limit per day. Saves and tables call them videos.
public sealed partial class Player
{
    const int MinMissingEnergy = 2; // with less energy missing, a film is not worth it
    const int EnergyShift = 16;
    const uint GemMask = ushort.MaxValue;

    /// <summary>The numbers of films watched today: for gems in the lower 16 bits, for energy in the upper ones.</summary>
    [Saved] public RandomData._UINT _uRewardADTimes;

    /// <summary>The numbers of films that the hero can still watch today for each reward; the last field counts those that he has skipped.</summary>
    [Saved("shopad")] public RandomData._INT _nShopRefreshVideoNum;
    [Saved("sgitemad")] public RandomData._INT _nShopGetItemNum;
    [Saved("cardad")] public RandomData._INT _nMonstCardVideoNum;
    [Saved("prizead")] public RandomData._INT _nPrizeVideoNum;
    [Saved("deadad")] public RandomData._INT _nDeadReviveVideoNum;
    [Saved("skipad")] public RandomData._INT _curSkipAdTimes;

    /// <summary>The number of films watched today for pet shards.</summary>
    [Saved("petchipad")] public RandomData._INT _nPetChipVideoNum;

    /// <summary>Returns the number of films watched today for gems, or for energy.</summary>
    public uint GetRewardADTimes(bool gem) => gem ? _uRewardADTimes.data & GemMask : _uRewardADTimes.data >> EnergyShift;

    uint GetVideosLeft(bool gem)
    {
        var config = DataManager.Instance().GetGameConfig();
        int serverLimit = gem ? GameSwitch._nGemVideoNum : GameSwitch._nEnergyVideoNum;
        uint limit = serverLimit >= 0 ? (uint)serverLimit : (gem ? config._uADRewardPerDayMax : config._uADEgrgynRewardPerDayMax).data, seen = GetRewardADTimes(gem);
        return seen < limit ? limit - seen : 0;
    }

    /// <summary>Gives gems or energy for a watched film. Returns false if the hero has reached the limit of the day.</summary>
    public bool OnVideoReward(bool gem)
    {
        if (GetVideosLeft(gem) == 0)
            return false;
        var config = DataManager.Instance().GetGameConfig();
        _uRewardADTimes.data += gem ? 1 : 1u << EnergyShift;
        GetReward(gem ? Resource.Gems : Resource.Energy, gem ? config._uAdRewardGem.data : config._uVideoADRewardEnergy.data, nameof(OnVideoReward), GainKind.Promised);
        uiManager.Instance.HintText(gem ? "1052" : "1137");
        return true;
    }

    public uint VideosForEnergy => GetVideosLeft(gem: false);

    public bool CanWatchForEnergy => VideosForEnergy > 0 && CanAddEnergy(MinMissingEnergy);

    /// <summary>True if a layer offers a film for gems, and the hero hasn't reached the limit of the day.</summary>
    public bool HasFilmOnLayer(uint layer) => (layer == 17 || layer >= 20 && layer % 10 is 0 or 5 or 8) && GetVideosLeft(gem: true) > 0;

    /// <summary>The number of films that the hero can still skip today and be paid for.</summary>
    public int VideoSkips => Math.Max(0, GameSwitch._skipADTimes - _curSkipAdTimes.data);

    /// <summary>Skips a film. Returns false if the hero has reached the limit of the day.</summary>
    public bool SkipVideo()
    {
        if (VideoSkips == 0)
            return false;
        _curSkipAdTimes.data++;
        DataManager.Instance().SaveUserData();
        return true;
    }

    public int VideosForShops => GameSwitch._nShopVideoNum > 0 ? _nShopRefreshVideoNum.data : 0;

    public int VideosForWares => GameSwitch._nGetShopItemNum > 0 ? _nShopGetItemNum.data : 0;

    /// <summary>The first item that the merchant sells for gems, if the hero can have it for a film; null if he can't.</summary>
    public ShopWare? WareForVideo => VideosForWares > 0 && _gemShop.Wares is [{ Left: > 0 } first, ..] ? first : null;

    /// <summary>The number of films for pet shards that the hero has seen today, and their limit.</summary>
    public (int Seen, int All) VideosForShards => (_nPetChipVideoNum.data, (int)GameSwitch._ListPetNumVideo.DefaultIfEmpty().Max());

    public bool HasVideoForShards => VideosForShards is var (seen, all) && seen < all;

    public int VideosForRising => GameSwitch._nDeadVideoNum > 0 ? _nDeadReviveVideoNum.data : 0;

    public int VideosForCards => GameSwitch._nMonsterCardVideoNum > 0 && GameSwitch._nMonsterCardChipNum > 0 ? _nMonstCardVideoNum.data : 0;

    /// <summary>The number of films today that can still increase a claimed reward. It is 0 with the pass that replaces films, because then every reward is increased.</summary>
    public int VideosForPrizes => IsBuyADVIP() ? 0 : _nPrizeVideoNum.data;

    /// <summary>Claims the reward of a finished mission. Returns false, and tells the player, if the bag has no room for it.</summary>
    public bool Claim(Mission mission) => IsBuyADVIP() && CanRaiseReward(GameSwitch._nTaskVideoMulti) ? FinishForVideo(mission) : _task.FinishTask(mission.Data._id);

    /// <summary>Claims the next step of an achievement.</summary>
    public bool Claim(eAchievementType type) => IsBuyADVIP() && FinishForVideo(type) || _archievement.OnFinishArchievement(type);

    /// <summary>Claims all achievement steps that the hero has reached.</summary>
    public void ClaimAchievements()
    {
        foreach (var type in Archievement.Enabled)
            while (Claim(type)) { }
    }

    /// <summary>Claims an increased reward for a mission after a film. Returns false if the mission isn't finished, or if the limit of the day is reached.</summary>
    public bool FinishForVideo(Mission mission) => FinishForVideo(GameSwitch._nTaskVideoMulti, times => _task.FinishTask(mission.Data._id, times));

    /// <summary>Claims an increased reward for the next step of an achievement after a film.</summary>
    public bool FinishForVideo(eAchievementType type) => FinishForVideo(GameSwitch._nAchiVideoMulti, times => _archievement.OnFinishArchievement(type, times));

    /// <param name="more">How many times the film adds the reward. If this is 0, no film is used up.</param>
    bool FinishForVideo(int more, Func<int, bool> claim)
    {
        if (!CanRaiseReward(more) || !claim(1 + more))
            return false;
        _nPrizeVideoNum.data--;
        DataManager.Instance().SaveUserData();
        return true;
    }

    bool CanRaiseReward(int more) => more > 0 && _nPrizeVideoNum.data > 0;

    /// <summary>Gives pieces of the card that the player has chosen, after a film.</summary>
    public void FindPiecesForVideo(uint chip)
    {
        if (VideosForCards <= 0)
            return;
        _nMonstCardVideoNum.data--;
        GetReward(chip, GameSwitch._nMonsterCardChipNum, nameof(FindPiecesForVideo), GainKind.Promised);
        DataManager.Instance().SaveUserData();
    }

    public void RestockForVideo()
    {
        if (VideosForShops <= 0)
            return;
        _nShopRefreshVideoNum.data--;
        RestockShops();
    }

    /// <summary>Gives the hero the item that the shop showed when the film began, even if the shop has new goods by now.</summary>
    public void TakeWareForVideo(ShopWare ware)
    {
        uint count = ware.Count;
        if (count == 0 || _nShopGetItemNum.data <= 0)
            return;
        _nShopGetItemNum.data--;
        ware.ReduceStock(count);
        GetReward(ware.Item._idData, count, nameof(TakeWareForVideo), GainKind.Promised);
        Did(Deed.Bought);
        Did(Deed.BoughtInShop);
        DataManager.Instance().SaveUserData();
    }

    public void FindShardForVideo()
    {
        if (!HasVideoForShards)
            return;
        _nPetChipVideoNum.data++;
        if (GameSwitch._ListPetNumVideo.Contains((uint)_nPetChipVideoNum.data))
            GetReward(Resource.PetChips, 1, nameof(FindShardForVideo), GainKind.Promised);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Lets the hero get up after a film. The price of getting up doesn't rise by this.</summary>
    public void RiseForVideo()
    {
        if (VideosForRising <= 0)
            return;
        _nDeadReviveVideoNum.data--;
        Relive();
        AddReliveTimes(-1);
        DataManager.Instance().SaveUserData();
    }
}
