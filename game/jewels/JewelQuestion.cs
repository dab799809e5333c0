namespace Gloamhold;

/// <summary>Asks whether his jewels shall move over when he has changed gear.</summary>
static class JewelQuestion
{
    public static void Ask(Item old, Item gear)
    {
        var (windows, hero) = (uiManager.Instance, GameApplication.Instance.GetPlayer()!);
        uint missing = Player.LackingSockets(old, gear);
        var look = TipLook.All[eCommonTipType.eCommonTipsExchangeEquipGem];
        windows.Of<uiTip>().Ask(missing > 0 ? look with { Text = "90049" } : look, () =>
        {
            long power = hero.GetFightVaule();
            if (hero.MoveJewels(old, gear))
                windows.Of<uiNotify>().ShowFightValueChange(power);
        }, words: [missing, hero.GetItemAmount(Player.SocketStone)]);
    }
}
