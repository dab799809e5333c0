using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold.Server;

/// <summary>
/// The sealed land as a hero finds it. It has three parts of the same length: altars that want wool, guards on their towers, and Grandmother Weather.
/// He and some forty others do it together; what these have done follows from the time.
/// </summary>
sealed class SealedLand
{
    const int Parts = 3, Towers = SealedLandInfo.Towers;
    const long Need = 2000; // wool that the altars take together
    const float TheirWool = .92f, TheirBoss = .8f; // the share that the others do until a part ends
    const uint Grace = 600, RankSeconds = 60, Apart = 100_000; // seconds in which the last fights are told; how long a ranking stands; between the letters of one day
    const int BattleSeconds = 60;

    static readonly string[][] _rows = [["part1reward1", "part1reward2"], ["part2reward"]]; // of chests, in each part
    static readonly int[] _fights = [0, 0, 6, 4];
    static readonly float[] _haste = [4, 2, 1.35f, 1.05f]; // the others beat one guard after the other: so there is always one to fight, and sooner or later a chest

    readonly Ask _ask;
    readonly Contender _hero;
    readonly Company _others;
    readonly JsonObject _state;

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS sealedland(player TEXT PRIMARY KEY, state TEXT)");
        Company.Prepare(data);
    }

    public SealedLand(Ask ask, Contender hero)
    {
        (_ask, _hero, _others) = (ask, hero, new(ask, "sealedland", hero));
        _state = Json.ParseObject(ask.Data.One($"SELECT state FROM sealedland WHERE player = {ask.Player}", "{}"));
        PayPlaces();
        if (Tables._arrWorldBoss.Count > 0 && Tables.GetCalendarEvent(eEventType.eEventSealedLand, Calendar.DayOf(ask.Now)) is { } feast)
        {
            IsOpen = true;
            if (feast._uID != Visit)
                Open(feast);
        }
    }

    public bool IsOpen { get; }

    /// <summary>It has just been sealed again: a fight that began before can still be told.</summary>
    public bool HearsLastFight => !IsOpen && Visit != 0 && _ask.Now <= Ends + Grace;

    /// <summary>Sends him his prizes when a part is over.</summary>
    public static void Pay(Ask ask)
    {
        if (ask.Data.One($"SELECT count(*) FROM sealedland WHERE player = {ask.Player}", 0) > 0)
            _ = new SealedLand(ask, Guests.Note(ask));
    }

    static DataManager Tables => DataManager.Instance();

    uint Visit => _state["visit"].As(0u);

    uint Begins => _state["begins"].As(0u);

    uint Ends => _state["ends"].As(0u);

    uint Length => Math.Max(1, (Ends + 1 - Begins) / Parts);

    int Part => (int)Math.Clamp((_ask.Now - (long)Begins) / Length + 1, 1, Parts);

    WorldBossData Self => Tables._arrWorldBoss[Math.Clamp(_state["height"].As(1), 1, Tables._arrWorldBoss.Count) - 1];

    long GuardHealth => Self._health / 3;

    long BossHealth => Self._health / 15 * 13;

    /// <summary>He gives an altar wool. True also if he tells it twice; it counts once.</summary>
    public bool Warm(int altar, long wool, uint number)
    {
        if (Part != 1 || altar is < 1 or > Towers || wool < 1)
            return false;
        if (number == _state["told"].As(0u))
            return true;
        _state["told"] = number;
        Add($"altar{altar}", wool);
        Gifts.Give(_ask, nameof(Warm), $"{Player.AltarWool}_{-wool}");
        return true;
    }

    /// <summary>How much of a fight's damage counts; null if there was no fight left. Whoever tells it twice hears the same again.</summary>
    /// <param name="foe">From 1.</param>
    /// <param name="elements">What it was made of.</param>
    public long? Count(int part, int foe, uint number, long damage, string elements)
    {
        if (number == _state["told"].As(0u))
            return _state["counted"].As(0L);
        bool late = Part == part + 1 && _ask.Now < StartOf(Part) + Grace;
        if (Part != part && !late || Fought(part) >= _fights[part] || foe is < 1 or > Towers)
            return null;
        long counted = Math.Clamp(damage, 0, part == 2 ? GuardHealth : BossHealth);
        (_state["told"], _state["counted"]) = (number, counted);
        Add($"fights{part}", 1);
        Add($"damage{part}{foe}", counted);
        Gifts.Give(_ask, nameof(SealedLand), Self.PrizeFor(counted));
        if (elements.Split(';') is { Length: SealedLandInfo.Elements } parts)
            for (int i = 0; i < parts.Length; i++)
                Add($"element{i}", Math.Clamp(((JsonNode)parts[i]).As(0L), 0, BossHealth));
        return counted;
    }

    /// <summary>He gets what is in a chest. True also if he has it already: then his game has missed the answer.</summary>
    public bool OpenChest(string row, int place)
    {
        if (!IsEarned(row, place))
            return false;
        if (!SealedLandInfo.IsMarked(_state[row].Text(), place))
            Gifts.Give(_ask, row, Gifts.Write(Chests(row)[place]._prizes));
        _state[row] = SealedLandInfo.Mark(_state[row].Text(), place);
        return true;
    }

    /// <summary>What he has earned in the parts that are over, and not taken, is brought after him, however late he comes.</summary>
    public string TakeLeftovers()
    {
        Gather();
        string left = _state["left"].Text();
        if (left.Length == 0)
            return "";
        Gifts.Give(_ask, nameof(TakeLeftovers), left[1..]);
        _state["left"] = "";
        Keep();
        return $"1{left}";
    }

    /// <summary>All that the game shows of it.</summary>
    public JsonObject Tell(params (string, object?)[] more)
    {
        Keep();
        int part = Part;
        var data = new JsonObject
        {
            ["curpart"] = part.Digits(),
            ["nextparttime"] = (part < Parts ? StartOf(part + 1) : 0).Digits(),
            ["begintime"] = Moment(Begins),
            ["endtime"] = Moment(Ends + 1),
            ["part1level"] = "1",
            ["part2monsterlevel"] = "1",
            ["part3monsterlevel"] = "1",
            ["part3monsterhp"] = Left(3, 1).Digits(),
        };
        var user = new JsonObject
        {
            ["part1altar"] = Given.Digits(),
            ["part1reward1"] = _state["part1reward1"].Text(),
            ["part1reward2"] = _state["part1reward2"].Text(),
            ["part2reward"] = _state["part2reward"].Text(),
            ["part2fightnum"] = Fought(2).Digits(),
            ["part3fightnum"] = Fought(3).Digits(),
            ["part3damages"] = string.Join(';', Enumerable.Range(0, SealedLandInfo.Elements).Select(i => _state[$"element{i}"].As(0L))),
        };
        string places = TellPlaces();
        var rules = new JsonObject
        {
            ["part1levels"] = $"1_{Need}",
            ["part1reward1"] = TellChests("part1reward1"),
            ["part1reward2"] = TellChests("part1reward2"),
            ["part1drop"] = TellDrop(),
            ["part2interval"] = Length.Digits(),
            ["part3interval"] = (Length * 2).Digits(),
            ["part2monsterlevels"] = $"1_{GuardHealth}",
            ["part2reward1"] = Self.TellPrizes(),
            ["part2reward2"] = TellChests("part2reward"),
            ["part3monster"] = Self._weather.Digits(),
            ["part3monsterlevels"] = $"1_{BossHealth}",
            ["part3monsterai1"] = "",
            ["part3monsterai2"] = string.Join(';', Self._answers),
            ["part3reward"] = Self.TellPrizes(),
            ["part1rankreward"] = places,
            ["part2rankreward"] = places,
            ["part3rankreward"] = places,
        };
        var answer = Ask.Yes([("data", data), ("cfg", rules), ("user", user), ("refreshInfoTime", 300), ("part2fightnummax", _fights[2]), ("part3fightnummax", _fights[3]),
            ("part2battletime", BattleSeconds), ("part3battletime", BattleSeconds), .. more]);
        for (int tower = 1; tower <= Towers; tower++)
        {
            data[$"part1altar{tower}"] = _state[$"altar{tower}"].As(0L).Digits();
            answer[$"altarauto{tower}"] = TheirAltar(tower).Digits();
            data[$"part2monster{tower}hp"] = Left(2, tower).Digits();
            rules[$"part2monster{tower}"] = string.Join('_', [Self._towers[tower - 1].Monster, .. Self._towers[tower - 1].Tricks]);
        }
        return answer;
    }

    /// <summary>Who has done most in a part. Each guard has a ranking of its own.</summary>
    public JsonObject Rank(int part)
    {
        if (part < 1 || part > Part)
            return Ask.No();
        var answer = Ask.Yes(("refreshTime", RankSeconds));
        for (int foe = 1; foe <= (part == 2 ? Towers : 1); foe++)
        {
            string which = part == 2 ? $"{foe}" : "", value = part switch { 1 => "part1altar", 2 => $"part2val{foe}", _ => "part3val" };
            long own = Done(part, foe);
            var others = Standing(part, foe);
            answer[$"myrank{which}"] = (own == 0 ? 0 : Place(own, others)).Digits();
            answer[$"data{which}"] = new JsonArray([.. others.Append((Who: _hero, Done: own)).Where(static one => one.Done > 0).OrderByDescending(static one => one.Done).Select(one =>
            {
                var row = _ask.Describe(one.Who);
                (row["viplv"], row["uuid"], row[value]) = (one.Who.Vip.Digits(), one.Who.Id.Digits(), one.Done.Digits());
                return row;
            })]);
        }
        return answer;
    }

    void Gather()
    {
        for (int part = _state["brought"].As(0) + 1; part < Part; part++)
        {
            _state["brought"] = part;
            foreach (string row in TookPart(part) ? _rows[part - 1] : [])
                foreach (var (place, chest) in Chests(row).Index())
                    if (IsEarned(row, place) && !SealedLandInfo.IsMarked(_state[row].Text(), place))
                    {
                        _state["left"] = $"{_state["left"].Text()};{Gifts.Write(chest._prizes)}";
                        _state[row] = SealedLandInfo.Mark(_state[row].Text(), place); // he may still see it closed, and ask for it
                    }
        }
    }

    static uint Place(long own, (Contender Who, long Done)[] others) => 1 + (uint)others.Count(other => other.Done > own);

    static string TellPlaces()
    {
        var places = new List<string>();
        uint from = 1;
        foreach (var letter in Letters.Prizes(eEventType.eEventSealedLand))
        {
            places.Add($"{from}_{letter._place}_{Gifts.Write(letter._gifts).Replace(';', '_')}");
            from = letter._place + 1;
        }
        return string.Join(';', places);
    }

    static string Moment(uint time) => DateTime.UnixEpoch.AddSeconds(time).ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);

    string TellDrop() => Tables.GetCalendarEvent(eEventType.eEventSealedLand, Calendar.DayOf(_ask.Now)) is { _DropItemInfo: var drop }
        ? $"{drop._uDropTableID.data};{drop._uBossDropRate.data};{drop._uElitDropRate.data};{drop._uNormalDropRate.data}" : "";

    uint StartOf(int part) => Begins + Length * (uint)(part - 1);

    long Given => Enumerable.Range(1, Towers).Sum(altar => _state[$"altar{altar}"].As(0L));

    int Fought(int part) => _state[$"fights{part}"].As(0);

    bool TookPart(int part) => part == 1 ? Given > 0 : Fought(part) > 0;

    /// <summary>What the hero has done in a part: wool, or damage.</summary>
    long Done(int part, int foe) => part == 1 ? Given : _state[$"damage{part}{foe}"].As(0L);

    /// <summary>What each of the others has done in a part.</summary>
    (Contender Who, long Done)[] Standing(int part, int foe)
    {
        float elapsed = Math.Clamp((_ask.Now - (float)StartOf(part)) / Length, 0, 1);
        return _others.Standing(
            part switch { 1 => Need * TheirWool, 2 => GuardHealth, _ => BossHealth * TheirBoss }, Visit * 16 + (uint)(part * Towers + foe) * 2,
            part == 2 ? Math.Min(1, elapsed * _haste[(foe + Visit) % Towers]) : elapsed);
    }

    long TheirAltar(int altar) => (long)(Standing(1, 1).Sum(static one => one.Done) * (.22f + .02f * ((altar + Visit) % Towers)));

    /// <summary>What is left of somebody's health. The last splinter of it isn't worth a fight.</summary>
    long Left(int part, int foe)
    {
        long whole = part == 2 ? GuardHealth : BossHealth, left = whole - Done(part, foe) - Standing(part, foe).Sum(static one => one.Done);
        return left <= whole / 1000 ? 0 : left;
    }

    static SealedChestData[] Chests(string row) => [.. Tables._arrSealedChest.Where(chest => chest._row == Array.IndexOf([.. _rows.SelectMany(static rows => rows)], row) + 1)];

    static string TellChests(string row) => string.Join(';', Chests(row).Select(static chest => chest.Tell()));

    bool IsEarned(string row, int place) => Chests(row).ElementAtOrDefault(place) is { } chest && chest._row switch
    {
        1 => Given >= chest._from,
        2 => Enumerable.Range(1, Towers).Sum(altar => Math.Min(Need / Towers, _state[$"altar{altar}"].As(0L) + TheirAltar(altar))) >= chest._from * Need,
        _ => Left(2, place + 1) == 0,
    };

    void Add(string key, long more) => _state[key] = _state[key].As(0L) + more;

    /// <summary>It opens, and those gather who will help him.</summary>
    void Open(CEventData feast)
    {
        if (Visit != 0)
            Gather();
        string left = _state["left"].Text();
        _state.Clear();
        _state["left"] = left;
        (_state["visit"], _state["begins"], _state["ends"], _state["height"]) = (feast._uID, feast._uStartTime, feast._uEndTime, Mountain.HeightFor(_hero));
        _others.Leave();
        Keep();
    }

    /// <summary>When a part is over, each of its rankings pays by letter.</summary>
    void PayPlaces()
    {
        int paid = _state["paid"].As(0);
        if (Visit == 0 || paid >= Parts || _ask.Now < StartOf(paid + 2) + Grace)
            return;
        for (int part = paid + 1; part <= Parts && _ask.Now >= StartOf(part + 1) + Grace; part++)
        {
            for (int foe = 1; foe <= (part == 2 ? Towers : 1); foe++)
                if (Done(part, foe) is > 0 and var own)
                    Letters.SendPrize(_ask, eEventType.eEventSealedLand, Place(own, Standing(part, foe)), StartOf(part) / Calendar.Day + (uint)(foe - 1) * Apart);
            _state["paid"] = part;
        }
        Keep();
    }

    void Keep() => _ask.Data.Run($"INSERT OR REPLACE INTO sealedland VALUES({_ask.Player}, {_state.Write()})");
}
