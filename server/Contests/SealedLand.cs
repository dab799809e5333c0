using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The sealed land, an event in three parts of equal length: the hero and 39 rivals give wool to altars, then fight the guards of four towers, and then Grandmother Weather.</summary>
sealed partial class SealedLand
{
    const int Parts = 3, Towers = SealedLandInfo.Towers;
    const long Need = 2000; // wool for all altars together
    const float TheirWool = .92f, TheirBoss = .8f; // the rivals' share of the wool, and of the damage to the boss
    const uint Grace = 600, RankSeconds = 60, Apart = 100_000; // seconds after a part in which a last fight counts; cache time of a ranking; keeps the prizes of one day apart
    const int BattleSeconds = 60;

    static readonly string[][] _rows = [["part1reward1", "part1reward2"], ["part2reward"]]; // of the chests in the first and the second part
    static readonly int[] _fights = [0, 0, 6, 4];
    static readonly float[] _haste = [4, 2, 1.35f, 1.05f]; // how fast the rivals beat each guard: one falls after another, so that there is nearly always one to fight

    static readonly StateTable _memory = new("sealedland");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly Participants _others;
    JsonObject _state;

    public static void Prepare(Database data)
    {
        _memory.Prepare(data);
        Participants.Prepare(data);
    }

    public SealedLand(Ask ask, Contender hero)
    {
        (_ask, _hero, _others) = (ask, hero, new(ask, "sealedland", hero));
        _state = _memory.Read(ask, ask.Player);
        PayPlaces();
        if (Tables._arrWorldBoss.Count > 0 && Tables.GetCalendarEvent(eEventType.eEventSealedLand, Calendar.DayOf(ask.Now)) is { } feast)
        {
            IsOpen = true;
            if (feast._uID != Visit)
                Open(feast);
        }
    }

    public bool IsOpen { get; }

    /// <summary>True shortly after the end of the event, when the result of a last fight still counts.</summary>
    public bool HearsLastFight => !IsOpen && Visit != 0 && _ask.Now <= Ends + Grace;

    /// <summary>Sends the hero the prizes for the parts that are over.</summary>
    public static void Pay(Ask ask)
    {
        if (_memory.Has(ask, ask.Player))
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

    /// <summary>Gives the hero's wool to an altar. A repeated request returns true again, but counts once.</summary>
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

    /// <summary>Counts the damage of a fight, once. Returns the part that counts; null if the hero had no fight left or the part is over.</summary>
    /// <param name="foe">The number of the guard, from 1; 1 for Grandmother Weather.</param>
    /// <param name="elements">The damage of each element, such as "120;0;35;0;0".</param>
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

    /// <summary>Gives the hero the content of a chest. Returns true again if he already has it, because the game may have missed the answer.</summary>
    public bool OpenChest(string row, int place)
    {
        if (!IsEarned(row, place))
            return false;
        if (!SealedLandInfo.IsMarked(_state[row].Text(), place))
            Gifts.Give(_ask, row, Gifts.Write(Chests(row)[place]._prizes));
        _state[row] = SealedLandInfo.Mark(_state[row].Text(), place);
        return true;
    }

    /// <summary>Gives the hero the chests of past parts that he has earned but not opened. Returns their content for the game to show.</summary>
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

    void Gather()
    {
        for (int part = _state["brought"].As(0) + 1; part < Part; part++)
            foreach (string row in TookPart(part) ? _rows[part - 1] : [])
                foreach (var (place, chest) in Chests(row).Index())
                    if (IsEarned(row, place) && !SealedLandInfo.IsMarked(_state[row].Text(), place))
                    {
                        _state["left"] = $"{_state["left"].Text()};{Gifts.Write(chest._prizes)}";
                        _state[row] = SealedLandInfo.Mark(_state[row].Text(), place); // the game may still show the chest closed, and ask to open it
                    }
        _state["brought"] = Part - 1; // can also go back, if the clock was ahead
    }

    uint StartOf(int part) => Begins + Length * (uint)(part - 1);

    long Given => Enumerable.Range(1, Towers).Sum(altar => _state[$"altar{altar}"].As(0L));

    int Fought(int part) => _state[$"fights{part}"].As(0);

    bool TookPart(int part) => part == 1 ? Given > 0 : Fought(part) > 0;

    /// <summary>Returns what the hero has done in a part: the wool given, or the damage to a foe.</summary>
    long Done(int part, int foe) => part == 1 ? Given : _state[$"damage{part}{foe}"].As(0L);

    /// <summary>Returns what each rival has done in a part.</summary>
    (Contender Who, long Done)[] Standing(int part, int foe)
    {
        float elapsed = Math.Clamp((_ask.Now - (float)StartOf(part)) / Length, 0, 1);
        return _others.Standing(
            part switch { 1 => Need * TheirWool, 2 => GuardHealth, _ => BossHealth * TheirBoss }, Visit * 16 + (uint)(part * Towers + foe) * 2,
            part == 2 ? Math.Min(1, elapsed * _haste[(foe + Visit) % Towers]) : elapsed);
    }

    long TheirAltar(int altar) => (long)(Standing(1, 1).Sum(static one => one.Done) * (.22f + .02f * ((altar + Visit) % Towers)));

    /// <summary>Returns the health that a foe has left. A thousandth of the whole or less counts as 0, because it isn't worth a fight.</summary>
    long Left(int part, int foe)
    {
        long whole = part == 2 ? GuardHealth : BossHealth, left = whole - Done(part, foe) - Standing(part, foe).Sum(static one => one.Done);
        return left <= whole / 1000 ? 0 : left;
    }

    static SealedChestData[] Chests(string row) => [.. Tables._arrSealedChest.Where(chest => chest._row == Array.IndexOf([.. _rows.SelectMany(static rows => rows)], row) + 1)];

    bool IsEarned(string row, int place) => Chests(row).ElementAtOrDefault(place) is { } chest && chest._row switch
    {
        1 => Given >= chest._from,
        2 => Enumerable.Range(1, Towers).Sum(altar => Math.Min(Need / Towers, _state[$"altar{altar}"].As(0L) + TheirAltar(altar))) >= chest._from * Need,
        _ => Left(2, place + 1) == 0,
    };

    void Add(string key, long more) => _state[key] = _state[key].As(0L) + more;

    /// <summary>Begins an event with other rivals.</summary>
    void Open(CEventData feast)
    {
        if (Visit != 0)
        {
            Gather();
            Keep();
        }
        string left = _state["left"].Text();
        _state = _memory.Turn(_ask, _ask.Player, Visit, feast._uID);
        _state["left"] = left;
        (_state["visit"], _state["begins"], _state["ends"]) = (feast._uID, feast._uStartTime, feast._uEndTime);
        _state["height"] ??= Mountain.HeightFor(_hero);
        _others.Leave();
        Keep();
    }

    /// <summary>Sends the prizes for all rankings of the parts that are over.</summary>
    void PayPlaces()
    {
        int paid = _state["paid"].As(0), over = (int)Math.Clamp((_ask.Now - (long)Begins - Grace) / Length, 0, Parts);
        if (Visit == 0 || paid == over)
            return;
        for (int part = paid + 1; part <= over; part++)
            for (int foe = 1; foe <= (part == 2 ? Towers : 1); foe++)
                if (Done(part, foe) is > 0 and var own)
                    Letters.SendPrize(_ask, eEventType.eEventSealedLand, Participants.Place(own, Standing(part, foe)), StartOf(part) / Calendar.Day + (uint)(foe - 1) * Apart);
        _state["paid"] = over; // can also go back, if the clock was ahead
        Keep();
    }

    void Keep() => _memory.Keep(_ask, _ask.Player, _state);
}
