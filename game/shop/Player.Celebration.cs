namespace Gloamhold;

// Purchases in the celebration shop.
public sealed partial class Player
{
    [Saved("celebrateShop")] readonly CelebrateShop _celebrateShop = new();

    public CelebrateShop CelebrateShop => _celebrateShop;

    /// <summary>Renews the goods of the celebration shop if they are due. Returns false if it is closed.</summary>
    public bool CheckCelebration()
    {
        if (DataManager.Instance()._monsterAttack is not { } state || !state.IsCelebrated(GameApplication.Instance.GetServerTime()))
            return false;
        if (_celebrateShop.Refresh(state))
            DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Buys a ware once. If that is impossible, changes nothing and returns false.</summary>
    public bool Buy(CelebrateWare ware)
    {
        string? gone = !CheckCelebration() ? "@celebrationWait" : !_celebrateShop.Wares.Contains(ware) ? "@wareGone" : null;
        if (gone is not null)
        {
            uiManager.Instance.HintText(gone, bad: true); // the shop has closed or has new goods since the window opened
            return false;
        }
        if (ware.Left <= 0 || !Trade(ware.Item, ware.ItemsPerPurchase, ware.Currency, ware.Currency == 0 ? 0 : ware.Price, ware.ReduceStock))
            return false;
        Did(Deed.Bought);
        return true;
    }
}
