using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The sealed land, an event in three parts of equal length: the hero and 39 rivals give wool to the altars of four towers, then fight the guards there, and then Grandmother Weather.</summary>
sealed partial class SealedLand
{
    const int Parts = 3, Towers = SealedLandInfo.TowerCount;
    const long NeededWool = 2000; // wool for all altars together
    const float RivalWoolShare = .92f, RivalBossShare = .8f; // the rivals' share of the wool, and of the damage to the boss
    const uint GraceTime = 600, RankCacheSeconds = 60, PrizeNumberStep = 100_000; // seconds after a part in which a last fight still counts; seconds; keeps the numbers of prizes apart that are sent on one day
    const int BattleSeconds = 60;

    static readonly string[][] _chestRows = [["part1reward1", "part1reward2"], ["part2reward"]]; // of the chests in the first and the second part
    static readonly int[] _maxFights = [0, 0, 6, 4]; // by part, from 1
    static readonly float[] _guardSpeeds = [4, 2, 1.35f, 1.05f]; // how fast the rivals beat each guard: one falls after another, so that there is nearly always one to fight

    static readonly StateTable _stateTable = new("sealedland");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly Participants _participants;
    JsonObject _state;

    public static void Prepare(Database data)
    {
        _stateTable.Prepare(data);
        Participants.Prepare(data);
    }

    public SealedLand(Ask ask, Contender hero)
    {
        (_ask, _hero, _participants) = (ask, hero, new(ask, "sealedland", hero));
        _state = _stateTable.Read(ask, ask.Player);
        SendRankPrizes();
        if (Tables._arrWorldBoss.Count > 0 && Tables.GetCalendarEvent(eEventType.eEventSealedLand, Calendar.DayOf(ask.Now)) is { } currentEvent)
        {
            IsOpen = true;
            if (currentEvent._uID != EventId)
                BeginEvent(currentEvent);
        }
    }

    public bool IsOpen { get; }

    /// <summary>True shortly after the end of the event, when the result of a last fight still counts.</summary>
    public bool AcceptsLastFight => !IsOpen && EventId != 0 && _ask.Now <= Ends + GraceTime;

    /// <summary>Sends the hero the prizes for the parts that are over.</summary>
    public static void SendPrizes(Ask ask)
    {
        if (_stateTable.Has(ask, ask.Player))
            _ = new SealedLand(ask, PlayedHeroTable.Update(ask)); // the constructor sends them
    }

    static DataManager Tables => DataManager.Instance();

    uint EventId => _state["visit"].As(0u);

    uint Begins => _state["begins"].As(0u);

    uint Ends => _state["ends"].As(0u); // the last second of the event

    uint PartLength => Math.Max(1, (Ends + 1 - Begins) / Parts);

    int Part => (int)Math.Clamp((_ask.Now - (long)Begins) / PartLength + 1, 1, Parts);

    WorldBossData Boss => Tables._arrWorldBoss[Math.Clamp(_state["height"].As(1), 1, Tables._arrWorldBoss.Count) - 1];

    long GuardHealth => Boss._health / 3;

    long BossHealth => Boss._health / 15 * 13;

    /// <summary>Gives the hero's wool to an altar. A repeated request returns true again, but counts once.</summary>
    public bool Warm(int altar, long wool, uint requestNumber)
    {
        if (Part != 1 || altar is < 1 or > Towers || wool < 1)
            return false;
        if (requestNumber == _state["told"].As(0u)) // the last request that has counted
            return true;
        _state["told"] = requestNumber;
        AddToState($"altar{altar}", wool);
        Gifts.Give(_ask, nameof(Warm), $"{Player.AltarWool}_{-wool}");
        return true;
    }

    /// <summary>Counts the damage of a fight, once. Returns the part that counts; null if the hero had no fight left or the part is over.</summary>
    /// <param name="foe">The number of the guard, from 1; 1 for Grandmother Weather.</param>
    /// <param name="elements">The damage of each element, such as "120;0;35;0;0".</param>
    public long? CountDamage(int part, int foe, uint requestNumber, long damage, string elements)
    {
        if (requestNumber == _state["told"].As(0u))
            return _state["counted"].As(0L);
        bool late = Part == part + 1 && _ask.Now < StartOf(Part) + GraceTime;
        if (Part != part && !late || GetFightCount(part) >= _maxFights[part] || foe is < 1 or > Towers)
            return null;
        long counted = Math.Clamp(damage, 0, part == 2 ? GuardHealth : BossHealth);
        (_state["told"], _state["counted"]) = (requestNumber, counted);
        AddToState($"fights{part}", 1);
        AddToState($"damage{part}{foe}", counted);
        Gifts.Give(_ask, nameof(SealedLand), Boss.PrizeFor(counted));
        if (elements.Split(';') is { Length: SealedLandInfo.ElementCount } parts)
            for (int i = 0; i < parts.Length; i++)
                AddToState($"element{i}", Math.Clamp(((JsonNode)parts[i]).As(0L), 0, BossHealth));
        return counted;
    }

    /// <summary>Gives the hero the content of a chest. Returns true again if he already has it, because the game may have missed the answer.</summary>
    public bool OpenChest(string row, int chestIndex)
    {
        if (!IsEarned(row, chestIndex))
            return false;
        if (!SealedLandInfo.IsChestTaken(_state[row].Text(), chestIndex))
            Gifts.Give(_ask, row, Gifts.WriteItems(Chests(row)[chestIndex]._prizes));
        _state[row] = SealedLandInfo.MarkChestTaken(_state[row].Text(), chestIndex);
        return true;
    }

    /// <summary>Gives the hero the chests of past parts that he has earned but not opened. Returns their content for the game to show.</summary>
    public string TakeLeftovers()
    {
        CollectLeftovers();
        string leftovers = _state["left"].Text(); // begins with a semicolon
        if (leftovers.Length == 0)
            return "";
        Gifts.Give(_ask, nameof(TakeLeftovers), leftovers[1..]);
        _state["left"] = "";
        Save();
        return $"1{leftovers}"; // the game skips all before the first semicolon
    }

    void CollectLeftovers()
    {
        for (int part = _state["brought"].As(0) + 1; part < Part; part++)
            foreach (string row in TookPart(part) ? _chestRows[part - 1] : [])
                foreach (var (chestIndex, chest) in Chests(row).Index())
                    if (IsEarned(row, chestIndex) && !SealedLandInfo.IsChestTaken(_state[row].Text(), chestIndex))
                    {
                        _state["left"] = $"{_state["left"].Text()};{Gifts.WriteItems(chest._prizes)}";
                        _state[row] = SealedLandInfo.MarkChestTaken(_state[row].Text(), chestIndex); // the game may still show the chest closed, and ask to open it
                    }
        _state["brought"] = Part - 1; // the last part whose chests are collected; can also go back, if the clock was ahead
    }

    uint StartOf(int part) => Begins + PartLength * (uint)(part - 1);

    long GivenWool => Enumerable.Range(1, Towers).Sum(altar => _state[$"altar{altar}"].As(0L));

    int GetFightCount(int part) => _state[$"fights{part}"].As(0);

    bool TookPart(int part) => part == 1 ? GivenWool > 0 : GetFightCount(part) > 0;

    /// <summary>Returns what the hero has done in a part: the wool given, or the damage to a foe.</summary>
    long GetOwnScore(int part, int foe) => part == 1 ? GivenWool : _state[$"damage{part}{foe}"].As(0L);

    (Contender Who, long Done)[] GetRivalScores(int part, int foe)
    {
        float elapsed = Math.Clamp((_ask.Now - (float)StartOf(part)) / PartLength, 0, 1);
        return _participants.GetProgress(
            part switch { 1 => NeededWool * RivalWoolShare, 2 => GuardHealth, _ => BossHealth * RivalBossShare }, seed: EventId * 16 + (uint)(part * Towers + foe) * 2,
            part == 2 ? Math.Min(1, elapsed * _guardSpeeds[(foe + EventId) % Towers]) : elapsed);
    }

    long GetRivalWool(int altar) => (long)(GetRivalScores(part: 1, foe: 1).Sum(static one => one.Done) * (.22f + .02f * ((altar + EventId) % Towers))); // the altars get 22, 24, 26 and 28% of it

    /// <summary>Returns the health that a foe has left. A thousandth of the whole or less counts as 0, because it isn't worth a fight.</summary>
    long GetHealthLeft(int part, int foe)
    {
        long whole = part == 2 ? GuardHealth : BossHealth, left = whole - GetOwnScore(part, foe) - GetRivalScores(part, foe).Sum(static one => one.Done);
        return left <= whole / 1000 ? 0 : left;
    }

    static SealedChestData[] Chests(string row) => [.. Tables._arrSealedChest.Where(chest => chest._row == Array.IndexOf([.. _chestRows.SelectMany(static rows => rows)], row) + 1)];

    bool IsEarned(string row, int chestIndex) => Chests(row).ElementAtOrDefault(chestIndex) is { } chest && chest._row switch
    {
        1 => GivenWool >= chest._from,
        2 => Enumerable.Range(1, Towers).Sum(altar => Math.Min(NeededWool / Towers, _state[$"altar{altar}"].As(0L) + GetRivalWool(altar))) >= chest._from * NeededWool,
        _ => GetHealthLeft(part: 2, foe: chestIndex + 1) == 0,
    };

    void AddToState(string key, long more) => _state[key] = _state[key].As(0L) + more;

    void BeginEvent(CEventData newEvent)
    {
        if (EventId != 0)
        {
            CollectLeftovers();
            Save();
        }
        string leftovers = _state["left"].Text();
        _state = _stateTable.SwitchEvent(_ask, _ask.Player, EventId, newEvent._uID);
        _state["left"] = leftovers;
        (_state["visit"], _state["begins"], _state["ends"]) = (newEvent._uID, newEvent._uStartTime, newEvent._uEndTime);
        _state["height"] ??= Mountain.GetBossLevel(_hero);
        _participants.Dismiss();
        Save();
    }

    void SendRankPrizes()
    {
        int paid = _state["paid"].As(0), over = (int)Math.Clamp((_ask.Now - (long)Begins - GraceTime) / PartLength, 0, Parts);
        if (EventId == 0 || paid == over)
            return;
        for (int part = paid + 1; part <= over; part++)
            for (int foe = 1; foe <= (part == 2 ? Towers : 1); foe++)
                if (GetOwnScore(part, foe) is > 0 and var own)
                    Letters.SendPrize(_ask, eEventType.eEventSealedLand, Participants.Place(own, GetRivalScores(part, foe)), StartOf(part) / Calendar.Day + (uint)(foe - 1) * PrizeNumberStep);
        _state["paid"] = over; // can also go back, if the clock was ahead
        Save();
    }

    void Save() => _stateTable.Save(_ask, _ask.Player, _state);
}
