namespace Gloamhold;

// Rules open no windows. What they tell of is shown here.
public sealed partial class uiManager
{
    void ListenToRules()
    {
        _game.Rewarded += (thing, count) => Notify?.ShowGain(thing, count);
        _game.ChestOpened += chest => Of<uiChest>().SetChest(chest);
        _game.Exchanged += (twin, becomes, count) => Of<uiGetTips>().ShowItemExchange(twin, becomes, count);
        _game.Gifted += gifts => Of<uiGetTips>().ShowRewards(gifts);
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
    }

    void TellOfMissions()
    {
        if (!_game.IsAtTitle && !IsOpen<uiMission>()) // there he sees them come
            HintText("1065");
    }
}
