using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The state of the sealed land, from the server's last answer. In part 1 the heroes give wool to altars, in part 2 they fight four guards, in part 3 Grandmother Weather.</summary>
public sealed class SealedLandInfo
{
    public const int TowerCount = 4, ElementCount = 5; // the elements: steel, ice, fire, thunder, poison
    public const int RankingCount = TowerCount + 2;

    readonly uint _answeredAt;
    readonly string _extraDrop;
    readonly uint[] _constantTricks, _elementTricks;

    /// <exception cref="FormatException">The answer is incomplete.</exception>
    public SealedLandInfo(JsonObject answer, uint now)
    {
        if (answer["data"] is not JsonObject data || answer["cfg"] is not JsonObject rules || answer["user"] is not JsonObject user)
            throw new FormatException("Something of the sealed land is missing.");
        Part = data["curpart"].As(0);
        if (Part is < 1 or > 3)
            throw new FormatException("There is no such part.");
        (NextPartTime, BeginTime, _answeredAt, FreshUntil) = (data["nextparttime"].As(0u), data["begintime"].Text(), now, now + answer["refreshInfoTime"].As(0u));
        EndTime = ParseTime(data["endtime"].Text());
        BattleSeconds = answer[Part == 3 ? "part3battletime" : "part2battletime"].As(0);
        _extraDrop = rules["part1drop"].Text();

        NeededWool = GetLevelValue(rules, "part1levels", data["part1level"]);
        AltarWool = [.. ForEachTower(tower => data[$"part1altar{tower}"].As(0L) + answer[$"altarauto{tower}"].As(0L))];
        GivenWool = user["part1altar"].As(0L);
        OwnChests = new(rules["part1reward1"].Text(), user["part1reward1"].Text());
        CommonChests = new(rules["part1reward2"].Text(), user["part1reward2"].Text());

        GuardHealth = GetLevelValue(rules, "part2monsterlevels", data["part2monsterlevel"]);
        Guards = [.. ForEachTower(tower => ServerLists.Ids(rules[$"part2monster{tower}"].Text(), '_') is [var id, .. var tricks]
            ? new SealedFoe(id, Math.Max(0, data[$"part2monster{tower}hp"].As(0L)), GuardHealth, tricks) : throw new FormatException("A tower is empty."))];
        TowerChests = new(rules["part2reward2"].Text(), user["part2reward"].Text());

        ElementDamage = [.. user["part3damages"].Text().Split(';').Select(ServerLists.Number)];
        (_constantTricks, _elementTricks) = (ServerLists.Ids(rules["part3monsterai1"].Text()), ServerLists.Ids(rules["part3monsterai2"].Text()));
        Weather = new(rules["part3monster"].As(0u), Math.Max(0, data["part3monsterhp"].As(0L)), GetLevelValue(rules, "part3monsterlevels", data["part3monsterlevel"]), GetWeatherTricks());

        FightsLeft = Part == 1 ? 0 : Math.Max(0, answer[$"part{Part}fightnummax"].As(0) - user[$"part{Part}fightnum"].As(0));
        Prizes = new(Part == 1 ? "" : rules[Part == 3 ? "part3reward" : "part2reward1"].Text());
        RankPrizes = [.. Enumerable.Range(1, 3).Select(part => ServerLists.Entries(rules[$"part{part}rankreward"].Text(), 3)
            .Select(static entry => ((int)ServerLists.Number(entry[1]), ServerLists.Items(entry[2..]))).ToArray())];
    }

    /// <summary>The current part, from 1 to 3.</summary>
    public int Part { get; }

    /// <summary>When the next part begins; 0 if there is none.</summary>
    public uint NextPartTime { get; }

    /// <summary>The start of the event as text, which tells one event from another.</summary>
    public string BeginTime { get; }

    public uint EndTime { get; }

    public uint FreshUntil { get; }

    public int BattleSeconds { get; }

    /// <summary>The wool that all altars need together. Each needs a quarter.</summary>
    public long NeededWool { get; }

    /// <summary>The wool that each altar has, from the hero and from his rivals.</summary>
    public long[] AltarWool { get; }

    public long GivenWool { get; }

    /// <summary>The chests that <see cref="GivenWool"/> opens.</summary>
    public SealedChests OwnChests { get; }

    /// <summary>The chests that <see cref="WoolShare"/> opens.</summary>
    public SealedChests CommonChests { get; }

    public SealedFoe[] Guards { get; }

    public long GuardHealth { get; }

    /// <summary>The chests of the towers. Each opens when its guard is beaten.</summary>
    public SealedChests TowerChests { get; }

    public SealedFoe Weather { get; }

    /// <summary>The damage that the hero has done to Grandmother Weather, by element.</summary>
    public long[] ElementDamage { get; }

    /// <summary>The fights left to the hero in this part.</summary>
    public int FightsLeft { get; }

    public FightPrizes Prizes { get; }

    /// <summary>The prizes of the rankings in each part, each with the last place that gets them.</summary>
    public (int Place, CItemInfo[] Items)[][] RankPrizes { get; }

    /// <summary>The share of the needed wool that the altars have, from 0 to 1. Surplus wool on one altar doesn't count for the others.</summary>
    public float WoolShare => NeededWool == 0 ? 0 : Math.Min(1, AltarWool.Sum(altar => Math.Min(altar, NeededWool / TowerCount)) / (float)NeededWool);

    public float AltarShareOf(int altar) => NeededWool < TowerCount ? 0 : Math.Min(1, AltarWool[altar] / (float)(NeededWool / TowerCount));

    /// <param name="row">1 for the hero's own wool, 2 for the wool of all heroes, 3 for a beaten guard.</param>
    public SealedChests ChestsOf(int row) => row switch { 1 => OwnChests, 2 => CommonChests, _ => TowerChests };

    /// <summary>True if the hero can open a chest.</summary>
    public bool HasChest => Part switch
    {
        1 => OwnChests.CanOpenAny(GivenWool) || CommonChests.CanOpenAny(WoolShare),
        2 => Enumerable.Range(0, TowerCount).Any(HasTowerChest),
        _ => false,
    };

    /// <summary>True if the hero has a fight left, and a foe who is not beaten yet.</summary>
    public bool HasFight => FightsLeft > 0 && Enumerable.Range(0, TowerCount).Any(tower => FoeAt(tower).Hp > 0);

    public bool HasTowerChest(int tower) => Guards[tower].Hp == 0 && !TowerChests.IsTaken(tower);

    /// <summary>Returns the foe at a tower; in part 3 always Grandmother Weather.</summary>
    public SealedFoe FoeAt(int tower) => Part == 3 ? Weather : Guards[tower];

    /// <summary>True if nothing is left to do at a tower: its altar has enough wool, or its guard is beaten and the chest taken.</summary>
    public bool IsTowerDone(int tower) => Part == 1 ? AltarShareOf(tower) >= 1 : Guards[tower].Hp == 0 && TowerChests.IsTaken(tower);

    public bool IsOpen(uint now) => now < EndTime;

    /// <summary>True if the state must be requested again: it is too old, the next part has begun, or the clock was ahead.</summary>
    public bool IsStale(uint now) => now < _answeredAt || FreshUntil < now || NextPartTime != 0 && NextPartTime <= now;

    /// <summary>Returns the extra drop of all monsters: the drop table, and its chances out of 10000 for a boss, an elite and any other monster. Null after part 1.</summary>
    public string? GetExtraDrop() => Part == 1 ? _extraDrop : null;

    /// <summary>Returns the indexes of the two highest damages, the highest first.</summary>
    public static int[] TwoStrongest(IReadOnlyList<long> damages)
    {
        long[] values = [.. damages];
        int[] indexes = [.. Enumerable.Range(0, values.Length)];
        for (int i = 0; i < 2; i++)
            for (int j = 1; j < values.Length; j++)
                if (values[i] < values[j])
                    (values[i], values[j], indexes[i], indexes[j]) = (values[j], values[i], indexes[j], indexes[i]);
        return indexes[..2];
    }

    public static bool IsChestTaken(string taken, int chest) => chest < taken.Length && taken[chest] != '0';

    public static string MarkChestTaken(string taken, int chest)
    {
        char[] marks = taken.PadRight(chest + 1, '0').ToCharArray();
        marks[chest] = '1';
        return new(marks);
    }

    static IEnumerable<T> ForEachTower<T>(Func<int, T> tower) => Enumerable.Range(1, TowerCount).Select(tower);

    /// <summary>Returns the value of a level from a list such as "1_2000;2_5000"; 0 if the level is missing.</summary>
    static long GetLevelValue(JsonObject rules, string list, JsonNode? level) =>
        ServerLists.Entries(rules[list].Text(), 2).FirstOrDefault(entry => entry[0] == level.As(0u).ToString(CultureInfo.InvariantCulture)) is { } found ? ServerLists.Number(found[1]) : 0;

    static uint ParseTime(string text) => DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time)
        ? (uint)Math.Clamp((time - DateTime.UnixEpoch).TotalSeconds, 0, uint.MaxValue) : throw new FormatException("That is no time.");

    /// <summary>Returns Grandmother Weather's tricks: those of every fight, and those against the two elements that have hurt her most.</summary>
    uint[] GetWeatherTricks() =>
    [
        .. _constantTricks.Concat(ElementDamage.Length < ElementCount ? []
            : TwoStrongest(ElementDamage[..ElementCount]).Where(element => ElementDamage[element] != 0).Select(element => _elementTricks.ElementAtOrDefault(element)))
            .Where(static id => DataManager.Instance().GetAICtrlData(id) is not null),
    ];
}
