namespace Gloamhold;

// Rules open no windows. What they tell of is shown here.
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

    /// <summary>They ask how all stand when they are shown.</summary>
    void RenewRankings()
    {
        foreach (var ranking in Open.Where(static window => window is uiRank or uiRaceRank or uiArena).ToArray())
            ranking.Show();
    }

    void TellOfMissions()
    {
        if (!_game.IsAtTitle && !IsOpen<uiMission>()) // there he sees them come
            HintText("1065");
    }
}
