namespace Gloamhold;

// What he can have for watching a film, so many times a day.
public sealed partial class Player
{
    const int EnergyLacking = 2; // or it isn't worth a film
    const int BitsOfHalf = 16;
    const uint HalfOfBits = ushort.MaxValue;

    /// <summary>Videos watched today for gems and for energy, in one half of the number each.</summary>
    [Saved] public RandomData._UINT _uRewardADTimes;

    /// <summary>Videos that he can still watch today, by what they bring, and those that he has skipped.</summary>
    [Saved("shopad")] public RandomData._INT _nShopRefreshVideoNum;
    [Saved("sgitemad")] public RandomData._INT _nShopGetItemNum;
    [Saved("cardad")] public RandomData._INT _nMonstCardVideoNum;
    [Saved("prizead")] public RandomData._INT _nPrizeVideoNum;
    [Saved("deadad")] public RandomData._INT _nDeadReviveVideoNum;
    [Saved("skipad")] public RandomData._INT _curSkipAdTimes;

    /// <summary>Videos that he has watched today for pet shards.</summary>
    [Saved("petchipad")] public RandomData._INT _nPetChipVideoNum;

    /// <summary>Videos that he has watched today for gems, or for energy.</summary>
    public uint GetRewardADTimes(bool gem) => gem ? _uRewardADTimes.data & HalfOfBits : _uRewardADTimes.data >> BitsOfHalf;

    uint LeftOfVideos(bool gem)
    {
        var config = DataManager.Instance().GetGameConfig();
        int told = gem ? GameSwitch._nGemVideoNum : GameSwitch._nEnergyVideoNum;
        uint most = told >= 0 ? (uint)told : (gem ? config._uADRewardPerDayMax : config._uADEgrgynRewardPerDayMax).data, seen = GetRewardADTimes(gem);
        return seen < most ? most - seen : 0;
    }

    /// <summary>Rewards him for a video that he has watched. False if there were enough of them today.</summary>
    public bool OnVideoReward(bool gem)
    {
        if (LeftOfVideos(gem) == 0)
            return false;
        var config = DataManager.Instance().GetGameConfig();
        _uRewardADTimes.data += gem ? 1 : 1u << BitsOfHalf;
        GetReward(gem ? Resource.Gems : Resource.Energy, gem ? config._uAdRewardGem.data : config._uVideoADRewardEnergy.data, nameof(OnVideoReward), GainKind.Promised);
        uiManager.Instance.HintText(gem ? "1052" : "1137");
        return true;
    }

    public uint VideosForEnergy => LeftOfVideos(gem: false);

    public bool CanWatchForEnergy => VideosForEnergy > 0 && CanAddEnergy(EnergyLacking);

    /// <summary>On some layers, none of the first ten among them, somebody stands with a film that pays gems, as long as he hasn't seen enough of them today.</summary>
    public bool MeetsFilm(uint layer) => (layer == 17 || layer >= 20 && layer % 10 is 0 or 5 or 8) && LeftOfVideos(gem: true) > 0;

    /// <summary>How many films he can still skip today and be paid all the same.</summary>
    public int VideoSkips => Math.Max(0, GameSwitch._skipADTimes - _curSkipAdTimes.data);

    /// <summary>Skips one. False if he has skipped enough today.</summary>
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

    /// <summary>What he can have from the merchant for a film: the first thing on the shelf for gems.</summary>
    public ShopWare? WareForVideo => VideosForWares > 0 && _gemShop.Wares is [{ Left: > 0 } first, ..] ? first : null;

    /// <summary>Films for pet shards that he has seen today, and how many there are.</summary>
    public (int Seen, int All) VideosForShards => (_nPetChipVideoNum.data, (int)GameSwitch._ListPetNumVideo.DefaultIfEmpty().Max());

    public bool HasVideoForShards => VideosForShards is var (seen, all) && seen < all;

    public int VideosForRising => GameSwitch._nDeadVideoNum > 0 ? _nDeadReviveVideoNum.data : 0;

    public int VideosForCards => GameSwitch._nMonsterCardVideoNum > 0 && GameSwitch._nMonsterCardChipNum > 0 ? _nMonstCardVideoNum.data : 0;

    /// <summary>Films that better what he claims. Who needs none isn't shown them: he gets what they bring with all that he claims.</summary>
    public int VideosForPrizes => IsBuyADVIP() ? 0 : _nPrizeVideoNum.data;

    /// <summary>Claims a mission that is done. False if his bag is too full for what it brings, which he is told.</summary>
    public bool Claim(Mission mission) => IsBuyADVIP() && CanBetter(GameSwitch._nTaskVideoMulti) ? FinishForVideo(mission) : _task.FinishTask(mission.Data._id);

    /// <summary>Claims the next step of an achievement.</summary>
    public bool Claim(eAchievementType type) => IsBuyADVIP() && FinishForVideo(type) || _archievement.OnFinishArchievement(type);

    /// <summary>Claims all steps of all achievements that he has reached.</summary>
    public void ClaimAchievements()
    {
        foreach (var type in Archievement.Enabled)
            while (Claim(type)) { }
    }

    /// <summary>He has seen a film about a mission that is done: it pays more. False if it isn't done, or he has seen enough of them today.</summary>
    public bool FinishForVideo(Mission mission) => FinishForVideo(GameSwitch._nTaskVideoMulti, times => _task.FinishTask(mission.Data._id, times));

    /// <summary>The same for the next step of an achievement.</summary>
    public bool FinishForVideo(eAchievementType type) => FinishForVideo(GameSwitch._nAchiVideoMulti, times => _archievement.OnFinishArchievement(type, times));

    /// <param name="more">So many times more it pays. If that is nothing, the film stays his.</param>
    bool FinishForVideo(int more, Func<int, bool> claim)
    {
        if (!CanBetter(more) || !claim(1 + more))
            return false;
        _nPrizeVideoNum.data--;
        DataManager.Instance().SaveUserData();
        return true;
    }

    bool CanBetter(int more) => more > 0 && _nPrizeVideoNum.data > 0;

    /// <summary>He finds pieces of a card that he has chosen.</summary>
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

    /// <summary>He gets as many as he wanted of what lay there when the film began, even if new goods came during it.</summary>
    public void TakeWareForVideo(ShopWare ware)
    {
        uint count = ware.Count;
        if (count == 0 || _nShopGetItemNum.data <= 0)
            return;
        _nShopGetItemNum.data--;
        ware.Take(count);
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

    /// <summary>He gets up, and the next time costs him no more for it.</summary>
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
