namespace Gloamhold;

// The rules of the game open no windows. They raise events, which are shown here.
public sealed partial class uiManager
{
    void ListenToRules()
    {
        _game.Rewarded += (thing, count) => Notify?.ShowGain(thing, count);
        _game.ChestOpened += chest => Of<uiChest>().SetChest(chest);
        _game.Exchanged += (duplicate, becomes, count) => Of<uiGetTips>().ShowItemExchange(duplicate, becomes, count);
        _game.Unwrapped += things => Of<uiGetTips>().ShowItems(things);
        _game.Gifted += (gifts, box) => Of<uiGetTips>().ShowRewards(gifts, box);
        _game.ServiceTaken += service => Of<uiGetTips>().Explain(service);
        _game.VipLevelReached += () => Show<uiVipUpgrade>();
        _game.SealedLandGave += gifts => Of<uiSealedLand>().AddGifts(gifts);
        _game.NoticeReceived += WorldNoticeTip.Show;
        _game.GemsWanted += () => Of<uiVipStore>().ShowGems();
        _game.PowerChanged += before => Notify?.ShowFightValueChange(before);
        _game.JewelsLeft += JewelQuestion.Ask;
        _game.GearFound += gear => Notify?.AddNewItem(gear);
        _game.FeatAchieved += feat => Notify?.AddNotifyTips(feat, isOwnFeat: true);
        _game.MissionsAdded += TellOfMissions;
        _game.RankingsChanged += RenewRankings;
    }

    /// <summary>Shows open rankings again: they ask the server for the new standings then.</summary>
    void RenewRankings()
    {
        foreach (var ranking in Open.Where(static window => window is uiRank or uiRaceRank or uiArena).ToArray())
            ranking.Show();
    }

    void TellOfMissions()
    {
        if (!_game.IsAtTitle && !IsOpen<uiMission>()) // an open mission window shows new missions itself
            HintText("1065");
    }
}
