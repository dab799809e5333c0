using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The event in which the hero and 39 rivals fight Mount Hiccup, a boss, for several days. The damage in the ranking is exactly what the boss has lost of his health.</summary>
sealed class Mountain
{
    const int Free = 3;
    const float TheirShare = .85f; // the share of the boss's health that the rivals take during the whole event
    const float Grown = 1.1f; // a hero meets the boss for heroes who are up to 10% stronger
    const uint Longest = 14, Grace = 600; // days that an event and its celebration last at most; seconds after the end in which a last fight still counts

    static readonly StateTable _memory = new("mountain");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly Participants _others;
    readonly CEventData? _celebration;
    DayCount _used = new(), _beaten = new(); // the number of fights on each day, and the beaten guards as bits
    uint _visit, _begins, _ends, _fallen, _fight;
    int _height;
    long _damage, _counted;
    bool _paid;

    public static void Prepare(Database data)
    {
        _memory.Prepare(data);
        Participants.Prepare(data);
    }

    public Mountain(Ask ask, Contender hero)
    {
        (_ask, _hero, _others) = (ask, hero, new(ask, "mountain", hero));
        Read(_memory.Read(ask, ask.Player));
        if (ask.Now <= _ends + Grace)
            _paid = false; // the prize was sent too early, by a clock that was ahead
        else if (_damage > 0 && !_paid)
        {
            Letters.SendPrize(ask, eEventType.eEventWorldBoss, Participants.Place(_damage, Standing()), _begins / Calendar.Day);
            _paid = true;
            Keep();
        }
        for (uint day = Today; day > 0 && day + Longest > Today; day--)
            if (Tables.GetCalendarEvent(eEventType.eEventWorldBoss, day) is { } visit)
            {
                _celebration = Tables.GetCalendarEvent(eEventType.eEventCelebration, Calendar.DayOf(visit._uEndTime + 1));
                IsHere = ask.Now <= (_celebration ?? visit)._uEndTime && Tables._arrWorldBoss.Count > 0;
                if (IsHere && visit._uID != _visit)
                    Come(visit);
                break;
            }
    }

    /// <summary>Returns the level of the bosses that fit the hero's power, from 1.</summary>
    public static int HeightFor(Contender hero) => (int)(Tables._arrWorldBoss.LastOrDefault(row => row._power <= hero.Power * Grown) ?? Tables._arrWorldBoss[0])._height;

    /// <summary>True during the event and the celebration after it.</summary>
    public bool IsHere { get; }

    /// <summary>Sends the hero his prize if the event is over.</summary>
    public static void Pay(Ask ask)
    {
        if (_memory.Has(ask, ask.Player))
            _ = new Mountain(ask, Guests.Note(ask));
    }

    static DataManager Tables => DataManager.Instance();

    uint Today => Calendar.DayOf(_ask.Now);

    WorldBossData Self => Tables._arrWorldBoss[Math.Clamp(_height, 1, Tables._arrWorldBoss.Count) - 1];

    /// <summary>Records that the hero has beaten a guard for a day, and gives him the loot.</summary>
    /// <param name="monster">The id of the monster that stood there.</param>
    /// <param name="begun">When the fight began, in seconds since 1970. The guard counts as beaten on that day.</param>
    public void Beat(int guard, uint monster, uint begun)
    {
        uint day = Math.Min(Calendar.DayOf(begun), Today);
        if (guard is < 0 or >= MonsterAttackInfo.Guards || (_beaten[day] >> guard & 1) != 0)
            return;
        _beaten[day] |= 1u << guard;
        if (Tables._arrWorldBoss.Exists(row => row._guards[guard].One == monster || row._guards[guard].Other == monster))
            Gifts.Give(_ask, nameof(Beat), $"{Player.LootOf}_{monster}");
    }

    /// <summary>Counts the damage of a fight, once. Returns the part that counts; null if the hero had no fight left or the event is over.</summary>
    /// <param name="begun">When the fight began, in seconds since 1970. It uses up a fight of that day.</param>
    public long? Count(uint begun, long damage)
    {
        if (begun == _fight)
            return _counted;
        uint day = Calendar.DayOf(begun);
        if (_used[day] >= Free || _ask.Now > _ends + Grace)
            return null;
        (_fight, _counted) = (begun, Math.Clamp(damage, 0, Self._health));
        _used[day]++;
        _damage += _counted;
        Gifts.Give(_ask, nameof(Mountain), Self.PrizeFor(_counted));
        return _counted;
    }

    /// <summary>Returns an answer with the whole state of the event, and more values.</summary>
    public JsonObject Tell(params (string, object?)[] more)
    {
        var others = Standing();
        long left = _fallen > 0 || _ask.Now > _ends ? 0 : Math.Max(0, Self._health - _damage - others.Sum(static one => one.Done));
        if (left == 0 && _fallen == 0)
            _fallen = Math.Min(_ask.Now, _ends);
        Keep();
        var info = new JsonObject
        {
            ["endTime"] = _ends.Digits(),
            ["boss"] = string.Join(';', Tables._arrWorldBoss.Select(static row => $"{row._height}_{row._monster}_{row._health}")),
            ["curBossLevel"] = Self._height.Digits(),
            ["curBossHp"] = left.Digits(),
            ["buff"] = Self._buff.Digits(),
            ["ai"] = string.Join(';', Self._tricks),
            ["killBossReward"] = Self.TellPrizes(),
            ["randReward"] = string.Join(';', Tables.GetPrizes(eEventType.eEventWorldBoss)
                .Select(static letter => $"{letter._place}_{Gifts.Write(letter._gifts).Replace(';', '_')}")),
            ["celebrateBegin"] = (_celebration?._uStartTime ?? 0).Digits(),
            ["celebrateEnd"] = (_celebration is null ? 0 : _celebration._uEndTime + 1).Digits(),
        };
        for (int i = 0; i < MonsterAttackInfo.Guards; i++)
            info[$"monster{i}"] = string.Join(';', Tables._arrWorldBoss.Select(row => $"{(row._height == 1 ? 1 : row._layer)}_{row._guards[i].One}_{row._guards[i].Other}"));
        for (int i = 0; i < CommonDefine._shop_items_max; i++)
            info[$"celebrateItem{i}"] = CelebrationData.Tell((uint)i + 1, _hero.Layer, Self._coin);
        var beaten = Enumerable.Range(0, MonsterAttackInfo.Guards).Select(guard => (_beaten[Today] >> guard & 1) * Calendar.StartOf(Today));
        return Ask.Yes([("info", info), ("damage", _damage), ("rank", _damage > 0 ? Participants.Place(_damage, others) : 0),
            ("monster", string.Join(';', beaten)), ("challenge", Free - Math.Min(Free, _used[Today])), .. more]);
    }

    /// <summary>Returns the ranking by damage, the best first.</summary>
    public JsonArray Rank() => [.. _others.Rank(_damage, Standing()).Select(one => new JsonObject
    {
        ["player"] = string.Join(';', _ask.Describe(one.Who)["serverid"].Text(), one.Who.Id, one.Who.Name.Replace(';', ','), one.Who.Frame, one.Who.Face, one.Who.Vip, one.Who.Level),
        ["damage"] = one.Done.Digits(),
    })];

    /// <summary>Returns the damage that each rival has dealt by now.</summary>
    (Contender Who, long Done)[] Standing()
    {
        uint until = Math.Min(_ask.Now, _fallen > 0 ? _fallen : _ends);
        return _others.Standing(Self._health * (double)TheirShare, _visit, _ends > _begins ? Math.Clamp((until - (float)_begins) / (_ends - _begins), 0, 1) : 0);
    }

    /// <summary>Begins an event with other rivals.</summary>
    void Come(CEventData visit)
    {
        Read(_memory.Turn(_ask, _ask.Player, _visit, visit._uID));
        (_visit, _begins, _ends) = (visit._uID, visit._uStartTime, visit._uEndTime);
        if (_height == 0)
            _height = HeightFor(_hero);
        _others.Leave();
        Keep();
    }

    /// <summary>Loads the state. If the boss's defeat lies in the future, it was saved by a clock that was ahead, and doesn't count.</summary>
    void Read(JsonObject state)
    {
        (_visit, _begins, _ends, _fallen) = (state["visit"].As(0u), state["begins"].As(0u), state["ends"].As(0u), Past("fallen"));
        (_used, _beaten, _height) = (DayCount.Read(state["used"]), DayCount.Read(state["beaten"]), state["height"].As(0));
        (_damage, _fight, _counted, _paid) = (state["damage"].As(0L), state["fight"].As(0u), state["counted"].As(0L), state["paid"].As(false));

        uint Past(string moment) => state[moment].As(0u) is var time && time <= _ask.Now ? time : 0;
    }

    void Keep() => _memory.Keep(_ask, _ask.Player, new()
    {
        ["visit"] = _visit,
        ["begins"] = _begins,
        ["ends"] = _ends,
        ["fallen"] = _fallen,
        ["used"] = _used.Write(),
        ["beaten"] = _beaten.Write(),
        ["height"] = _height,
        ["damage"] = _damage,
        ["fight"] = _fight,
        ["counted"] = _counted,
        ["paid"] = _paid,
    });
}
