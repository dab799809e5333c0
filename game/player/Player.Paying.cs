namespace Gloamhold;

// How he pays, and what he is told if he can't.
public sealed partial class Player
{
    /// <summary>Takes so many gems, if he has them. Otherwise nothing changes, and he is shown where there are more.</summary>
    public bool Pay(long gems, string source) => Pay(Resource.Gems, gems, source);

    /// <summary>Takes so much of a currency or a thing, if he has it. Otherwise nothing changes, and he is told what he lacks.</summary>
    public bool Pay(uint id, long price, string source) => Pay([(id, price)], source);

    /// <summary>The same for a price of several things: he pays all of it or nothing.</summary>
    public bool Pay(IReadOnlyCollection<(uint Id, long Count)> price, string source)
    {
        foreach (var (id, count) in price)
            if (GetItemAmount(id) < count)
            {
                TellLack(id);
                return false;
            }
        foreach (var (id, count) in price)
            if (count > 0)
            {
                if (id == Resource.Gems)
                    GameApplication.Instance.Sound.Interface.Play("gem");
                GetReward(id, -count, source);
            }
        return true;
    }

    /// <summary>He is told that he lacks something. Where there are more gems he is shown too; on a layer he has other worries.</summary>
    public static void TellLack(uint id)
    {
        uiManager.Instance.HintText(LackOf(id), bad: true);
        if (id == Resource.Gems && !GameApplication.Instance.IsInGame && GameApplication.Instance.GetPlayer()?.HasPack(eGiftPackeType.eGiftDiamond) == true)
            uiManager.Instance.Of<uiVipStore>().ShowGems();
    }

    /// <summary>The text that says so.</summary>
    public static string LackOf(uint id) => id switch
    {
        Resource.Gems => "1070",
        Resource.Gold => "1069",
        Resource.PetFood => "1233",
        Resource.PetBalls => "1321001",
        Resource.Souls => "1124",
        Resource.PetChips => "1234",
        Resource.RaidTickets => "1235",
        Resource.Energy => "8020",
        Resource.Obsidian => "1417",
        Resource.SlotTickets => "8021",
        Resource.SoulBeads => "90019",
        Resource.SoulGems => "90022",
        Resource.RideCoins => "@horseshoesFrom",
        Resource.RideGems => "@goldenShoesFrom",
        _ => "1161006",
    };
}
