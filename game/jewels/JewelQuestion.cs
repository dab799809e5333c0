namespace Gloamhold;

/// <summary>Asks the player, after a change of gear, whether the jewels shall move to the new piece.</summary>
static class JewelQuestion
{
    public static void Ask(Item old, Item gear)
    {
        var (windows, hero) = (uiManager.Instance, GameApplication.Instance.GetPlayer()!);
        uint missing = Player.CountMissingSockets(old, gear);
        var look = TipLook.All[eCommonTipType.eCommonTipsExchangeEquipGem];
        windows.Of<uiTip>().Ask(missing > 0 ? look with { Text = "90049" } : look, () =>
        {
            long power = hero.GetFightVaule();
            if (hero.MoveJewels(old, gear))
                windows.Of<uiNotify>().ShowFightValueChange(power);
        }, words: [missing, hero.GetItemAmount(Player.SocketStone)]);
    }
}
