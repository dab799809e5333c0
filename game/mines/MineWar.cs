using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The war for the mines of his town: who holds which place, what the hero may do there, and what has happened to him.</summary>
public partial class MineWar(Player hero)
{
    uint _useTime, _useDay; // seconds for which he had held places on a day before the one that he holds now

    public enum _MineType { Non, Huge, Large, Medium, Small }

    public virtual MineWarRules Rules => MineWarRules.Town;

    /// <summary>The number of his area: whoever gets deeper comes into a richer one.</summary>
    public uint _curMineWar { get; private set; }

    /// <summary>Who sits in the places that nobody holds.</summary>
    public uint Monster { get; private set; }

    /// <summary>All places, in the order of the rules; none until the world has told of them.</summary>
    public IReadOnlyList<MinePlace> Mines { get; private set; } = [];

    /// <summary>What he holds.</summary>
    public MinePlace? Own => Mines.FirstOrDefault(mine => mine.Holder is { } holder && holder._idPlayer == Hero._idPlayer);

    /// <summary>How many fights he may still begin today.</summary>
    public virtual int Challenges => Hero._mineChallenge.data;

    /// <summary>What one more would cost in gems; null if none are sold any more today.</summary>
    public int? ChallengePrice => SoldToday.data is var sold && sold < Sale.ADay ? Math.Abs(Sale.Prices[Math.Min(sold, Sale.Prices.Length - 1)]) : null;

    protected virtual ref RandomData._INT SoldToday => ref Hero._mineChallengeBuyTimes;

    /// <summary>Those that he has bought count here.</summary>
    protected virtual ref RandomData._INT Bought => ref Hero._mineChallenge;

    protected virtual (int ADay, ArrayTemplate_INT Prices) Sale => (Config._mineWarChallengeBuyTimes, Config._mineWarChallengePrice);

    protected Player Hero { get; } = hero;

    protected static GameConfig Config => DataManager.Instance().GetGameConfig();

    /// <summary>He has begun a fight.</summary>
    /// <returns>Gives it back to him.</returns>
    public virtual Action UseChallenge()
    {
        Hero._mineChallenge.data--;
        return () => Hero._mineChallenge.data++;
    }

    /// <summary>Buys one more. False if none are sold any more today, or he lacks the gems.</summary>
    public bool BuyChallenge()
    {
        if (ChallengePrice is not { } price || !Hero.Pay(price, nameof(BuyChallenge)))
            return false;
        SoldToday.data++;
        Bought.data++;
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>He has held places for as long as one may in a day.</summary>
    public bool IsTired(uint now) => GetTodayOccupyTime(now) >= MineWarRules.MaxOccupyTime;

    /// <summary>Why nobody can fight for a place now, or he can't: a text's id. Null if he can, as far as he has a fight left.</summary>
    public string? WhyNotFight(MinePlace mine, uint now) =>
        mine.ProtectedUntil > now ? "90087"
        : mine.Holder is null && Rules.CanBeTaken(mine.Number) && IsTired(now) ? "1590"
        : null;

    /// <summary>The seconds for which he has held places today.</summary>
    public uint GetTodayOccupyTime(uint now)
    {
        uint day = Calendar.DayOf(now), before = _useDay == day ? _useTime : 0;
        uint current = Own is { } own && own.Since < now ? now - Math.Max(own.Since, Calendar.StartOf(day)) : 0;
        return Math.Min(MineWarRules.MaxOccupyTime, before + current);
    }

    /// <summary>The world has told how all stands.</summary>
    /// <exception cref="FormatException">It isn't whole.</exception>
    public void UnpackInfo(JsonObject answer, uint now)
    {
        if (answer["info"] is not JsonArray { Count: > (int)_MineType.Small } info || info[0] is not JsonObject table)
            throw new FormatException("Nothing is told of the mines.");
        Mines = [.. Rules.Places.Select((place, i) =>
        {
            string size = place.Size.ToString().ToLowerInvariant();
            var told = (info[(int)place.Size] as JsonObject)?[place.Index.ToString()] as JsonObject;
            var holder = told is null ? null : PlayerInfo.Read(told, "power");
            return new MinePlace(i, place.Size, holder, told?["starttime"].As(0u) ?? 0, table[$"{size}type"].As(0u), table[$"{size}output"].As(0u))
            {
                Paid = told?["loss"].As(0L) ?? 0,
                ProtectedUntil = told?["protecttime"].As(0u) ?? 0,
            };
        })];
        (_curMineWar, Monster) = (answer["areaid"].As(0u), table["monster"].As(0u));
        (_useTime, _useDay) = (answer["usetime"].As(0u), Calendar.DayOf(now));
    }
}
