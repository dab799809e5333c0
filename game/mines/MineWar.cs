using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The war for the mines of the hero's town: their holders, and the fights that he can begin.</summary>
public partial class MineWar(Player hero)
{
    uint _useTime, _useDay; // the seconds for which the hero held earlier mines on a day, and the number of that day

    public enum _MineType { Non, Huge, Large, Medium, Small }

    public virtual MineWarRules Rules => MineWarRules.Town;

    /// <summary>The number of the hero's area. Deeper heroes fight in richer areas.</summary>
    public uint _curMineWar { get; private set; }

    /// <summary>The id of the monster that guards the free mines.</summary>
    public uint GuardMonster { get; private set; }

    /// <summary>All mines, in the order of <see cref="MineWarRules.Mines"/>; empty until the server has sent them.</summary>
    public IReadOnlyList<MinePlace> Mines { get; private set; } = [];

    public MinePlace? HeldMine => Mines.FirstOrDefault(mine => mine.Holder is { } holder && holder._idPlayer == Hero._idPlayer);

    /// <summary>The number of fights that the hero can begin now.</summary>
    public virtual int ChallengesLeft => Hero._mineChallenge.data;

    /// <summary>The price of another fight in gems; null if no more are sold today.</summary>
    public int? ChallengePrice => SoldToday.data is var sold && sold < Sale.ADay ? Math.Abs(Sale.Prices[Math.Min(sold, Sale.Prices.Length - 1)]) : null;

    protected virtual ref RandomData._INT SoldToday => ref Hero._mineChallengeBuyTimes;

    /// <summary>The counter to which bought fights are added.</summary>
    protected virtual ref RandomData._INT BoughtChallenges => ref Hero._mineChallenge;

    protected virtual (int ADay, ArrayTemplate_INT Prices) Sale => (Config._mineWarChallengeBuyTimes, Config._mineWarChallengePrice);

    protected Player Hero { get; } = hero;

    protected static GameConfig Config => DataManager.Instance().GetGameConfig();

    /// <summary>Uses up one of the hero's fights.</summary>
    /// <returns>An action that gives the fight back.</returns>
    public virtual Action UseChallenge()
    {
        Hero._mineChallenge.data--;
        return () => Hero._mineChallenge.data++;
    }

    /// <summary>Buys another fight. Returns false if no more are sold today, or if the hero lacks the gems.</summary>
    public bool BuyChallenge()
    {
        if (ChallengePrice is not { } price || !Hero.Pay(price, nameof(BuyChallenge)))
            return false;
        SoldToday.data++;
        BoughtChallenges.data++;
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>True if the hero can't hold a mine any longer today.</summary>
    public bool IsTimeUsedUp(uint now) => GetTodayOccupyTime(now) >= MineWarRules.MaxOccupyTime;

    /// <summary>Returns the id of the text that says why the hero can't fight for a mine now; null if he can. Whether he has a fight left isn't checked.</summary>
    public string? RefusalText(MinePlace mine, uint now) =>
        mine.ProtectedUntil > now ? "90087"
        : mine.Holder is null && Rules.CanBeTaken(mine.Number) && IsTimeUsedUp(now) ? "1590"
        : null;

    /// <summary>Returns the seconds for which the hero has held mines today.</summary>
    public uint GetTodayOccupyTime(uint now)
    {
        uint day = Calendar.DayOf(now), before = _useDay == day ? _useTime : 0;
        uint current = HeldMine is { } own && own.Since < now ? now - Math.Max(own.Since, Calendar.StartOf(day)) : 0;
        return Math.Min(MineWarRules.MaxOccupyTime, before + current);
    }

    /// <summary>Reads the state of the war from an answer of the server.</summary>
    /// <exception cref="FormatException">The answer is incomplete.</exception>
    public void UnpackInfo(JsonObject answer, uint now)
    {
        if (answer["info"] is not JsonArray { Count: > (int)_MineType.Small } info || info[0] is not JsonObject table)
            throw new FormatException("Nothing is told of the mines.");
        // info[0] describes the sizes of mines. info[1] to info[4] contain the mines of each size that heroes hold.
        Mines = [.. Rules.Mines.Select((place, i) =>
        {
            string size = place.Size.ToString().ToLowerInvariant();
            var row = (info[(int)place.Size] as JsonObject)?[place.Index.ToString()] as JsonObject;
            var holder = row is null ? null : PlayerInfo.Read(row, "power");
            return new MinePlace(i, place.Size, holder, row?["starttime"].As(0u) ?? 0, table[$"{size}type"].As(0u), table[$"{size}output"].As(0u))
            {
                Looted = row?["loss"].As(0L) ?? 0,
                ProtectedUntil = row?["protecttime"].As(0u) ?? 0,
            };
        })];
        (_curMineWar, GuardMonster) = (answer["areaid"].As(0u), table["monster"].As(0u));
        (_useTime, _useDay) = (answer["usetime"].As(0u), Calendar.DayOf(now));
    }
}
