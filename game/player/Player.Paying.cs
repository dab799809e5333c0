namespace Gloamhold;

// How he pays, and what he is told if he can't.
public sealed partial class Player
{
    /// <summary>Takes so many gems, if he has them. Otherwise nothing changes, and he is shown where there are more.</summary>
    public bool Pay(long gems, string source) => Pay(Resource.Gems, gems, source);

    /// <summary>Takes so much of a currency or a thing, if he has it. Otherwise nothing changes, and he is told what he lacks.</summary>
    public bool Pay(uint id, long price, string source) => Pay([(id, price)], source);

    /// <summary>The same for a price of several things: he pays all of it or nothing.</summary>
    /// <param name="gems">So many he has agreed to give for what he lacks of it. They are taken too, or fewer if he lacks less by now.</param>
    public bool Pay(IReadOnlyCollection<(uint Id, long Count)> price, string source, long gems = 0)
    {
        if (FindLack(price, gems) is { } lack)
        {
            TellLack(lack);
            return false;
        }
        gems = GetMissingInGems(price);
        foreach (var (id, count) in price)
            Take(id, Math.Min(count, GetItemAmount(id)), source);
        Take(Resource.Gems, gems, source);
        return true;
    }

    /// <summary>He could pay that now. Nobody is told.</summary>
    public bool CanPay(IReadOnlyCollection<(uint Id, long Count)> price, long gems = 0) => FindLack(price, gems) is null;

    /// <summary>He couldn't, and he is told what he lacks.</summary>
    public bool Lacks(uint id, long price)
    {
        if (GetItemAmount(id) >= price)
            return false;
        TellLack(id);
        return true;
    }

    /// <summary>What he lacks of a price, in gems; 0 if he lacks nothing. No sum is enough for what gems can't stand in for.</summary>
    public long GetMissingInGems(params IReadOnlyCollection<(uint Id, long Count)> price)
    {
        long gems = 0;
        foreach (var (id, count) in price)
            if (count - GetItemAmount(id) is > 0 and var missing)
            {
                if (GemsForOne(id) <= 0)
                    return long.MaxValue;
                gems += InGems(id, missing);
            }
        return gems;
    }

    /// <summary>What so much of a currency or a thing is worth in gems. A part of one is paid as a whole one.</summary>
    public static long InGems(uint id, long count) => Math.Max(1, (long)Math.Ceiling((decimal)GemsForOne(id) * count));

    /// <summary>He is told that he lacks something. Where there are more gems he is shown too; on a layer he has other worries.</summary>
    public static void TellLack(uint id)
    {
        var game = GameApplication.Instance;
        game.Windows.HintText(LackOf(id), bad: true);
        if (id == Resource.Gems && !game.IsInGame && game.GetPlayer()?.HasPack(eGiftPackeType.eGiftDiamond) == true)
            game.GemsWanted?.Invoke();
    }

    /// <summary>The text that says so, or its id.</summary>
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
        _ when id == SocketStone => "90051",
        _ when id == RecastStone => EyesMissing,
        _ => GameApplication.Instance.Texts.Format("1161006", DataManager.Instance().GetItemData(id)?.getName()),
    };

    /// <summary>The first thing of which he has too little for that; null if he can pay.</summary>
    uint? FindLack(IReadOnlyCollection<(uint Id, long Count)> price, long gems)
    {
        long rest = GetMissingInGems(price), left = GetGem() - price.Sum(static part => part.Id == Resource.Gems ? part.Count : 0);
        if (rest == 0 || rest <= Math.Min(gems, left))
            return null;
        return rest <= gems ? Resource.Gems : price.First(part => GetItemAmount(part.Id) < part.Count).Id;
    }

    void Take(uint id, long count, string source)
    {
        if (count > 0)
            GetReward(id, -count, source);
    }

    /// <summary>The gems that stand in for one of a currency or a thing; 0 if none do.</summary>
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
