namespace Gloamhold;

// The rules of the game open no windows. They raise events, which are shown here.
public sealed partial class uiManager
{
    void ListenToRules()
    {
        _game.Rewarded += (thing, count) => Notify?.ShowGain(thing, count);
        _game.ChestOpened += chest => Of<uiChest>().SetChest(chest);
        _game.Exchanged += (twin, becomes, count) => Of<uiGetTips>().ShowItemExchange(twin, becomes, count);
        _game.Unwrapped += things => Of<uiGetTips>().ShowItems(things);
        _game.Gifted += (gifts, box) => Of<uiGetTips>().ShowRewards(gifts, box);
        _game.Served += service => Of<uiGetTips>().Explain(service);
        _game.ServiceRose += () => Show<uiVipUpgrade>();
        _game.LandGave += gifts => Of<uiSealedLand>().Bring(gifts);
        _game.Noticed += WorldNoticeTip.Show;
        _game.GemsWanted += () => Of<uiVipStore>().ShowGems();
        _game.PowerChanged += before => Notify?.ShowFightValueChange(before);
        _game.JewelsLeft += JewelQuestion.Ask;
        _game.GearFound += gear => Notify?.AddNewItem(gear);
        _game.Boasted += feat => Notify?.AddNotifyTips(feat, true);
        _game.MissionsCame += TellOfMissions;
        _game.RanksTurned += RenewRankings;
    }

    /// <summary>Shows open rankings again: they ask the server for the new standings then.</summary>
    void RenewRankings()
    {
        foreach (var ranking in Open.Where(static window => window is uiRank or uiRaceRank or uiArena).ToArray())
            ranking.Show();
    }

    void TellOfMissions()
    {
        if (!_game.IsAtTitle && !IsOpen<uiMission>()) // an open mission window shows the new ones itself
            HintText("1065");
    }
}
