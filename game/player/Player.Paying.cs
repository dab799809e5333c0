namespace Gloamhold;

// Paying, and what the player is told if the hero can't pay.
public sealed partial class Player
{
    /// <summary>Takes gems from the hero. If he has too few, nothing is taken, and the player is shown where to get more.</summary>
    public bool Pay(long gems, string source) => Pay(Resource.Gems, gems, source);

    /// <summary>Takes an amount of a currency or item. If the hero has too little, nothing is taken, and the player is told what is missing.</summary>
    public bool Pay(uint id, long price, string source) => Pay([(id, price)], source);

    /// <summary>Takes a price of several currencies and items, all or nothing.</summary>
    /// <param name="gems">The most gems that the player has agreed to pay for what is missing. No more are taken than needed.</param>
    public bool Pay(IReadOnlyCollection<(uint Id, long Count)> price, string source, long gems = 0)
    {
        if (FindMissing(price, gems) is { } lack)
        {
            TellMissing(lack);
            return false;
        }
        gems = GetMissingInGems(price);
        foreach (var (id, count) in price)
            Take(id, Math.Min(count, GetItemAmount(id)), source);
        Take(Resource.Gems, gems, source);
        return true;
    }

    /// <summary>True if the hero can pay a price. Shows no message.</summary>
    public bool CanPay(IReadOnlyCollection<(uint Id, long Count)> price, long gems = 0) => FindMissing(price, gems) is null;

    /// <summary>True if the hero has too little. The player is then told what is missing.</summary>
    public bool Lacks(uint id, long price)
    {
        if (GetItemAmount(id) >= price)
            return false;
        TellMissing(id);
        return true;
    }

    /// <summary>Returns what is missing of a price, in gems; 0 if nothing is, long.MaxValue if gems can't replace it.</summary>
    public long GetMissingInGems(params IReadOnlyCollection<(uint Id, long Count)> price)
    {
        long gems = 0;
        foreach (var (id, count) in price)
            if (count - GetItemAmount(id) is > 0 and var missing)
            {
                if (GemsForOne(id) <= 0)
                    return long.MaxValue;
                gems += ValueInGems(id, missing);
            }
        return gems;
    }

    /// <summary>Returns the value of a currency or item in gems, rounded up.</summary>
    public static long ValueInGems(uint id, long count) => Math.Max(1, (long)Math.Ceiling((decimal)GemsForOne(id) * count));

    /// <summary>Tells the player what the hero lacks. For gems it also opens their store, but not on a layer.</summary>
    public static void TellMissing(uint id)
    {
        var game = GameApplication.Instance;
        game.Windows.HintText(MissingMessage(id), bad: true);
        if (id == Resource.Gems && !game.IsInGame && game.GetPlayer()?.HasPack(eGiftPackeType.eGiftDiamond) == true)
            game.GemsWanted?.Invoke();
    }

    /// <summary>Returns the message that a currency or item is missing, as a text or its id.</summary>
    public static string MissingMessage(uint id) => id switch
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
        _ when id == SocketStone => "90051",
        _ when id == RecastItem => NoGoldEyeText,
        _ => GameApplication.Instance.Texts.Format("1161006", DataManager.Instance().GetItemData(id)?.getName()),
    };

    /// <summary>Returns the first currency or item that is missing for a price; null if the hero can pay.</summary>
    uint? FindMissing(IReadOnlyCollection<(uint Id, long Count)> price, long gems)
    {
        long gemsForMissing = GetMissingInGems(price), gemsLeft = GetGem() - price.Sum(static part => part.Id == Resource.Gems ? part.Count : 0);
        if (gemsForMissing == 0 || gemsForMissing <= Math.Min(gems, gemsLeft))
            return null;
        return gemsForMissing <= gems ? Resource.Gems : price.First(part => GetItemAmount(part.Id) < part.Count).Id;
    }

    void Take(uint id, long count, string source)
    {
        if (count > 0)
            GetReward(id, -count, source);
    }

    /// <summary>Returns the gems that replace one unit of a currency or item; 0 if gems can't.</summary>
    static float GemsForOne(uint id)
    {
        var config = DataManager.Instance().GetGameConfig();
        return id switch
        {
            Resource.Gold => config._fCoinExchangeGem,
            Resource.Iron => config._fIronExchangeGem,
            Resource.Copper => config._fTongExchangeGem,
            Resource.Silver => config._fSilverExchangeGem,
            Resource.PetFood => config._fPetFoodExchangeGem,
            Resource.PetBalls => config._fPetBallExchangeGem,
            _ => DataManager.Instance().GetItemData(id)?._uOnekeyGem.data ?? 0,
        };
    }
}
