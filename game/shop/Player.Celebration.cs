namespace Gloamhold;

// What he buys while the town celebrates that the mountain is gone.
public sealed partial class Player
{
    [Saved("celebrateShop")] readonly CelebrateShop _celebrateShop = new();

    public CelebrateShop CelebrateShop => _celebrateShop;

    /// <summary>Lets new goods come when they are due. False if the stall is closed.</summary>
    public bool CheckCelebration()
    {
        if (DataManager.Instance()._monsterAttack is not { } state || !state.IsCelebrated(GameApplication.Instance.GetServerTime()))
            return false;
        if (_celebrateShop.Refresh(state))
            DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Buys a ware once. If that can't be he is told why, and nothing changes.</summary>
    public bool Buy(CelebrateWare ware)
    {
        string? gone = !CheckCelebration() ? "@celebrationWait" : !_celebrateShop.Wares.Contains(ware) ? "@wareGone" : null;
        if (gone is not null)
        {
            uiManager.Instance.HintText(gone, bad: true); // while he looked at it
            return false;
        }
        if (ware.Left <= 0 || !Trade(ware.Item, ware.CountAdd, ware.Currency, ware.Currency == 0 ? 0 : ware.Price, ware.Take))
            return false;
        Did(Deed.Bought);
        return true;
    }
}
