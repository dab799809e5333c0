using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// A visit of Mount Hiccup, as a hero finds it. He and some forty others from all towns who are about as strong wear him down together, from the first day to the last:
/// what is missing of his health is what the ranking says that they have dealt.
/// </summary>
sealed class Mountain
{
    const int Free = 3; // fights a day
    const float TheirShare = .85f; // of his health the others take until he leaves
    const float Grown = 1.1f; // a hero who is a little too weak for a height still finds him there
    const uint Longest = 14, Grace = 600; // days of a visit with its celebration; seconds in which the last fights are told

    static readonly StateTable _memory = new("mountain");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly Participants _others;
    readonly CEventData? _celebration;
    DayCount _used = new(), _beaten = new(); // fights, and a bit for each guard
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
            _paid = false; // the clock may have been ahead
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

    /// <summary>Who is so strong meets those of this height.</summary>
    public static int HeightFor(Contender hero) => (int)(Tables._arrWorldBoss.LastOrDefault(row => row._power <= hero.Power * Grown) ?? Tables._arrWorldBoss[0])._height;

    /// <summary>He is here, or the town still celebrates that he is gone.</summary>
    public bool IsHere { get; }

    /// <summary>Sends him his prize once the mountain is gone.</summary>
    public static void Pay(Ask ask)
    {
        if (_memory.Has(ask, ask.Player))
            _ = new Mountain(ask, Guests.Note(ask));
    }

    static DataManager Tables => DataManager.Instance();

    uint Today => Calendar.DayOf(_ask.Now);

    WorldBossData Self => Tables._arrWorldBoss[Math.Clamp(_height, 1, Tables._arrWorldBoss.Count) - 1];

    /// <summary>A guard is beaten for a day, and leaves his loot.</summary>
    /// <param name="monster">Who stood there.</param>
    /// <param name="begun">When the hero set out: who did so before midnight finds him again today.</param>
    public void Beat(int guard, uint monster, uint begun)
    {
        uint day = Math.Min(Calendar.DayOf(begun), Today);
        if (guard is < 0 or >= MonsterAttackInfo.Guards || (_beaten[day] >> guard & 1) != 0)
            return;
        _beaten[day] |= 1u << guard;
        if (Tables._arrWorldBoss.Exists(row => row._guards[guard].One == monster || row._guards[guard].Other == monster))
            Gifts.Give(_ask, nameof(Beat), $"{Player.LootOf}_{monster}");
    }

    /// <summary>How much of a fight's damage counts; null if there was no fight left. Whoever tells it twice hears the same again.</summary>
    /// <param name="begun">When he set out. Who did so before midnight keeps all fights of the new day.</param>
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

    /// <summary>All that the game shows of it.</summary>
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

    /// <summary>Who has dealt him how much, the most first.</summary>
    public JsonArray Rank() => [.. _others.Rank(_damage, Standing()).Select(one => new JsonObject
    {
        ["player"] = string.Join(';', _ask.Describe(one.Who)["serverid"].Text(), one.Who.Id, one.Who.Name.Replace(';', ','), one.Who.Frame, one.Who.Face, one.Who.Vip, one.Who.Level),
        ["damage"] = one.Done.Digits(),
    })];

    /// <summary>What each of the others has dealt by now.</summary>
    (Contender Who, long Done)[] Standing()
    {
        uint until = Math.Min(_ask.Now, _fallen > 0 ? _fallen : _ends);
        return _others.Standing(Self._health * (double)TheirShare, _visit, _ends > _begins ? Math.Clamp((until - (float)_begins) / (_ends - _begins), 0, 1) : 0);
    }

    /// <summary>He has come, and those gather who will fight him.</summary>
    void Come(CEventData visit)
    {
        Read(_memory.Turn(_ask, _ask.Player, _visit, visit._uID));
        (_visit, _begins, _ends) = (visit._uID, visit._uStartTime, visit._uEndTime);
        if (_height == 0)
            _height = HeightFor(_hero);
        _others.Leave();
        Keep();
    }

    /// <summary>What was done by a clock that was ahead isn't done yet.</summary>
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
