using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The event in which the hero and 39 rivals fight Mount Hiccup, a boss, for several days. The damage in the ranking is exactly what the boss has lost of his health.</summary>
sealed class Mountain
{
    const int FightsPerDay = 3;
    const float RivalShare = .85f; // the share of the boss's health that the rivals take during the whole event
    const float PowerTolerance = 1.1f; // a hero meets the boss for heroes who are up to 10% stronger
    const uint MaxDays = 14, GraceTime = 600; // days that an event and its celebration last at most; seconds after the end in which a last fight still counts

    static readonly StateTable _stateTable = new("mountain");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly Participants _participants;
    readonly CEventData? _celebration;
    DayCount _usedFights = new(), _beatenGuards = new(); // the number of fights on each day, and the beaten guards as bits
    uint _eventId, _begins, _ends, _defeatTime, _lastFight;
    int _bossLevel;
    long _damage, _lastDamage;
    bool _hasSentPrize;

    public static void Prepare(Database data)
    {
        _stateTable.Prepare(data);
        Participants.Prepare(data);
    }

    public Mountain(Ask ask, Contender hero)
    {
        (_ask, _hero, _participants) = (ask, hero, new(ask, "mountain", hero));
        Read(_stateTable.Read(ask, ask.Player));
        if (ask.Now <= _ends + GraceTime)
            _hasSentPrize = false; // the prize was sent too early, by a clock that was ahead
        else if (_damage > 0 && !_hasSentPrize)
        {
            Letters.SendPrize(ask, eEventType.eEventWorldBoss, Participants.Place(_damage, GetRivalDamage()), _begins / Calendar.Day);
            _hasSentPrize = true;
            Save();
        }
        // Looks back for the latest event, because its celebration may still go on.
        for (uint day = Today; day > 0 && day + MaxDays > Today; day--)
            if (Tables.GetCalendarEvent(eEventType.eEventWorldBoss, day) is { } visit)
            {
                _celebration = Tables.GetCalendarEvent(eEventType.eEventCelebration, Calendar.DayOf(visit._uEndTime + 1));
                IsOpen = ask.Now <= (_celebration ?? visit)._uEndTime && Tables._arrWorldBoss.Count > 0;
                if (IsOpen && visit._uID != _eventId)
                    BeginEvent(visit);
                break;
            }
    }

    /// <summary>Returns the level of the bosses that fit the hero's power, from 1.</summary>
    public static int GetBossLevel(Contender hero) => (int)(Tables._arrWorldBoss.LastOrDefault(row => row._power <= hero.Power * PowerTolerance) ?? Tables._arrWorldBoss[0])._height;

    /// <summary>True during the event and the celebration after it.</summary>
    public bool IsOpen { get; }

    /// <summary>Sends the hero his prize if the event is over.</summary>
    public static void SendPrize(Ask ask)
    {
        if (_stateTable.Has(ask, ask.Player))
            _ = new Mountain(ask, PlayedHeroTable.Update(ask)); // the constructor sends it
    }

    static DataManager Tables => DataManager.Instance();

    uint Today => Calendar.DayOf(_ask.Now);

    WorldBossData Boss => Tables._arrWorldBoss[Math.Clamp(_bossLevel, 1, Tables._arrWorldBoss.Count) - 1];

    /// <summary>Records that the hero has beaten a guard for a day, and gives him the loot.</summary>
    /// <param name="monster">The id of the monster that stood there.</param>
    /// <param name="begun">When the fight began, in seconds since 1970. The guard counts as beaten on that day.</param>
    public void Beat(int guard, uint monster, uint begun)
    {
        uint day = Math.Min(Calendar.DayOf(begun), Today);
        if (guard is < 0 or >= MonsterAttackInfo.GuardCount || (_beatenGuards[day] >> guard & 1) != 0)
            return;
        _beatenGuards[day] |= 1u << guard;
        if (Tables._arrWorldBoss.Exists(row => row._guards[guard].One == monster || row._guards[guard].Other == monster))
            Gifts.Give(_ask, nameof(Beat), $"{Player.LootOf}_{monster}");
    }

    /// <summary>Counts the damage of a fight, once. Returns the part that counts; null if the hero had no fight left or the event is over.</summary>
    /// <param name="begun">When the fight began, in seconds since 1970. It uses up a fight of that day.</param>
    public long? CountDamage(uint begun, long damage)
    {
        if (begun == _lastFight)
            return _lastDamage;
        uint day = Calendar.DayOf(begun);
        if (_usedFights[day] >= FightsPerDay || _ask.Now > _ends + GraceTime)
            return null;
        (_lastFight, _lastDamage) = (begun, Math.Clamp(damage, 0, Boss._health));
        _usedFights[day]++;
        _damage += _lastDamage;
        Gifts.Give(_ask, nameof(Mountain), Boss.PrizeFor(_lastDamage));
        return _lastDamage;
    }

    /// <summary>Saves the state of the event, and returns an answer with all of it and more values.</summary>
    public JsonObject MakeAnswer(params (string, object?)[] more)
    {
        var others = GetRivalDamage();
        long healthLeft = _defeatTime > 0 || _ask.Now > _ends ? 0 : Math.Max(0, Boss._health - _damage - others.Sum(static one => one.Done));
        if (healthLeft == 0 && _defeatTime == 0)
            _defeatTime = Math.Min(_ask.Now, _ends);
        Save();
        var info = new JsonObject
        {
            ["endTime"] = _ends.ToJsonText(),
            ["boss"] = string.Join(';', Tables._arrWorldBoss.Select(static row => $"{row._height}_{row._monster}_{row._health}")),
            ["curBossLevel"] = Boss._height.ToJsonText(),
            ["curBossHp"] = healthLeft.ToJsonText(),
            ["buff"] = Boss._buff.ToJsonText(),
            ["ai"] = string.Join(';', Boss._tricks),
            ["killBossReward"] = Boss.FormatPrizes(),
            ["randReward"] = string.Join(';', Tables.GetPrizes(eEventType.eEventWorldBoss)
                .Select(static letter => $"{letter._place}_{Gifts.WriteItems(letter._gifts).Replace(';', '_')}")),
            ["celebrateBegin"] = (_celebration?._uStartTime ?? 0).ToJsonText(),
            ["celebrateEnd"] = (_celebration is null ? 0 : _celebration._uEndTime + 1).ToJsonText(),
        };
        for (int i = 0; i < MonsterAttackInfo.GuardCount; i++) // for each variant its lowest layer, and two monsters that take turns as this guard
            info[$"monster{i}"] = string.Join(';', Tables._arrWorldBoss.Select(row => $"{(row._height == 1 ? 1 : row._layer)}_{row._guards[i].One}_{row._guards[i].Other}"));
        for (int i = 0; i < CommonDefine._shop_items_max; i++)
            info[$"celebrateItem{i}"] = CelebrationData.FormatOffers((uint)i + 1, _hero.Layer, Boss._coin);
        var beatenAt = Enumerable.Range(0, MonsterAttackInfo.GuardCount).Select(guard => (_beatenGuards[Today] >> guard & 1) * Calendar.StartOf(Today));
        return Ask.Yes([("info", info), ("damage", _damage), ("rank", _damage > 0 ? Participants.Place(_damage, others) : 0),
            ("monster", string.Join(';', beatenAt)), ("challenge", FightsPerDay - Math.Min(FightsPerDay, _usedFights[Today])), .. more]);
    }

    public JsonArray Rank() => [.. _participants.Rank(_damage, GetRivalDamage()).Select(one => new JsonObject
    {
        ["player"] = string.Join(';', _ask.Describe(one.Who)["serverid"].Text(), one.Who.Id, one.Who.Name.Replace(';', ','), one.Who.Frame, one.Who.Face, one.Who.Vip, one.Who.Level),
        ["damage"] = one.Done.ToJsonText(),
    })];

    (Contender Who, long Done)[] GetRivalDamage()
    {
        uint until = Math.Min(_ask.Now, _defeatTime > 0 ? _defeatTime : _ends);
        return _participants.GetProgress(Boss._health * (double)RivalShare, _eventId, _ends > _begins ? Math.Clamp((until - (float)_begins) / (_ends - _begins), 0, 1) : 0);
    }

    void BeginEvent(CEventData visit)
    {
        Read(_stateTable.SwitchEvent(_ask, _ask.Player, _eventId, visit._uID));
        (_eventId, _begins, _ends) = (visit._uID, visit._uStartTime, visit._uEndTime);
        if (_bossLevel == 0)
            _bossLevel = GetBossLevel(_hero);
        _participants.Dismiss();
        Save();
    }

    /// <summary>Loads the state. If the boss's defeat lies in the future, it was saved by a clock that was ahead, and doesn't count.</summary>
    void Read(JsonObject state)
    {
        (_eventId, _begins, _ends, _defeatTime) = (state["visit"].As(0u), state["begins"].As(0u), state["ends"].As(0u), ReadPastTime("fallen"));
        (_usedFights, _beatenGuards, _bossLevel) = (DayCount.Read(state["used"]), DayCount.Read(state["beaten"]), state["height"].As(0));
        (_damage, _lastFight, _lastDamage, _hasSentPrize) = (state["damage"].As(0L), state["fight"].As(0u), state["counted"].As(0L), state["paid"].As(false));

        uint ReadPastTime(string moment) => state[moment].As(0u) is var time && time <= _ask.Now ? time : 0;
    }

    void Save() => _stateTable.Save(_ask, _ask.Player, new()
    {
        ["visit"] = _eventId,
        ["begins"] = _begins,
        ["ends"] = _ends,
        ["fallen"] = _defeatTime,
        ["used"] = _usedFights.Write(),
        ["beaten"] = _beatenGuards.Write(),
        ["height"] = _bossLevel,
        ["damage"] = _damage,
        ["fight"] = _lastFight,
        ["counted"] = _lastDamage,
        ["paid"] = _hasSentPrize,
    });
}
