using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Clears a layer while the hero stays at home. He pays energy for some rounds, each takes its time, and the loot lands in his bag.</summary>
public sealed class Sweep(Player hero) : ISavedPart<JsonArray>
{
    public const int MaxRounds = 10;

    const uint Minute = 60;
    const int ValueCount = 14, BonusTakenIndex = 13; // at this index, 1 means that the film's bonus is taken

    /// <summary>The resources that a sweep gains, each with the index of its sum in the saved values.</summary>
    static readonly (int Place, uint Id)[] _gains = [(5, Resource.Gold), (6, Resource.Obsidian), (7, Resource.PetFood), (8, Resource.Exp), (9, Resource.PetBalls)];

    readonly ArrayTemplate_UINT _values = new(ValueCount);

    /// <summary>True if the hero can use sweeps: he has been deep enough, or has a ticket or the super VIP service.</summary>
    public bool IsOpen => GameSwitch._bSwitchRaid && (hero.GetMaxMapLev() >= GameSwitch._raidLayer || Tickets > 0 || IsInstant);

    /// <summary>The time from which the rounds are counted; 0 if no sweep is running.</summary>
    uint StartTime { get => _values[0]; set => _values[0] = value; }

    public uint Rounds { get => _values[1]; private set => _values[1] = value; }

    /// <summary>The number of rounds whose loot the hero has.</summary>
    public uint DoneRounds { get => _values[2]; private set => _values[2] = value; }

    public uint Layer { get => _values[4]; private set => _values[4] = value; }

    public bool IsRunning => StartTime != 0;

    /// <summary>True if the sweep is over, but the player has not seen the result yet.</summary>
    public bool IsOver => !IsRunning && Layer != 0;

    public bool IsRunningOrOver => IsRunning || IsOver;

    /// <summary>Seconds until the next round is done; 0 if a round is done and waits for <see cref="CollectDoneRounds"/>.</summary>
    public uint SecondsToNextRound => DoneRounds < PassedSeconds / RoundSeconds ? 0 : RoundSeconds - (uint)(PassedSeconds % RoundSeconds);

    public IEnumerable<(uint Id, uint Amount)> Gains => _gains.Select(gain => (gain.Id, _values[gain.Place]));

    /// <summary>The bonus that a film adds to the gains of a finished sweep, once.</summary>
    public (int Exp, int Gold, int Food) Bonus =>
        IsOver && _values[BonusTakenIndex] == 0 ? Player.BonusFor(Gained(Resource.Exp), Gained(Resource.Gold), Gained(Resource.PetFood)) : default;

    /// <summary>The seconds that some rounds would take now. Each ticket saves the time of one round.</summary>
    public long TimeFor(int rounds) => IsInstant ? 0 : Math.Max(0, rounds - Tickets) * RoundSeconds;

    static GameApplication Game => GameApplication.Instance;

    static uint RoundSeconds => Math.Max(1, GameSwitch._raidTime);

    long PassedSeconds => Math.Max(0, (long)Game.GetServerTime() - StartTime);

    public long Tickets => hero.GetItemAmount(Resource.RaidTickets);

    bool IsInstant => hero.IsSuperVIP();

    bool HasRoom => hero.GetItemPackage().GetEmptySlotAmount() > 0;

    /// <summary>Starts a sweep. False if the hero lacks energy, or another one is running.</summary>
    public bool Begin(uint layer, int rounds)
    {
        rounds = (int)Math.Min(rounds, Math.Min(MaxRounds, hero.GetEnergy()));
        if (!IsOpen || rounds < 1 || IsRunning || Game.GetServerTime() == 0 || !hero.Pay(Resource.Energy, rounds, nameof(Sweep)))
            return false;
        Reset();
        (StartTime, Rounds, Layer) = (Game.GetServerTime(), (uint)rounds, layer);
        return true;
    }

    /// <summary>Gives the hero the loot of all rounds that are done by now.</summary>
    /// <param name="ends">True to stop early: the hero gets a part of the current round, and the energy for the others back.</param>
    public void CollectDoneRounds(bool ends = false)
    {
        if (Game.Mode != FightMode.None)
            return; // only at home: in a fight, a new level would restore the hero's health
        hero.UpdateTimeEvent(); // begins a new day first, so that the loot counts for it
        if (IsRunning && Game.GetServerTime() != 0)
            StartTime = (uint)Math.Clamp(Game.GetServerTime() - (long)DoneRounds * RoundSeconds, 1, StartTime); // after the clock was set back, the next round takes no longer than the others
        if (!IsRunning || Game.GetServerTime() == 0 || !(ends || IsInstant || Tickets > 0 || DoneRounds < PassedSeconds / RoundSeconds))
            return;
        bool room = true;
        Game.AsOnLayer(() =>
        {
            while (DoneRounds < Rounds && (DoneRounds < PassedSeconds / RoundSeconds || IsInstant || Tickets > 0) && (room = HasRoom))
            {
                if (DoneRounds >= PassedSeconds / RoundSeconds)
                    SkipWait();
                room = ClearLayer(share: 1);
            }
            if (ends && DoneRounds < Rounds && (room = HasRoom))
                room = ClearLayer(PassedSeconds % RoundSeconds / (double)RoundSeconds);
        });
        if (!room)
            uiManager.Instance.HintText("1211", bad: true);
        if (ends || !room || DoneRounds >= Rounds)
            End();
        DataManager.Instance().SaveUserData();
    }

    /// <summary>The number of films that can still shorten the sweep today.</summary>
    public int FilmsLeft => IsRunning && GameSwitch._videoForRaidTime > 0 && GameSwitch._nRaidTimeNum > 0 ? hero._nRaidTimeVideoNum.data : 0;

    /// <summary>Shortens the sweep after a film. False if the last round ended during the film.</summary>
    public bool ShortenByFilm()
    {
        if (FilmsLeft <= 0)
            return false;
        StartTime -= Math.Min(GameSwitch._videoForRaidTime * Minute, StartTime - 1);
        hero._nRaidTimeVideoNum.data--;
        DataManager.Instance().SaveUserData();
        return true;
    }

    public void TakeBonus()
    {
        hero.TakeBonus(Bonus);
        _values[BonusTakenIndex] = 1;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Resets the sweep once the player has seen the result. If the hero needs no films, he gets the film's bonus first.</summary>
    public void Reset()
    {
        if (IsOver && hero.IsBuyADVIP())
            TakeBonus();
        for (int i = 0; i < ValueCount; i++)
            _values[i] = 0;
    }

    public JsonArray PackJsonData() => IsRunningOrOver ? [.. _values.Select(static value => value.ToJsonText())] : [];

    public void UnpackFromJsonData(JsonNode data)
    {
        foreach (var (i, value) in (data as JsonArray ?? []).Take(ValueCount).Index())
            _values[i] = value.As(0u);
    }

    uint Gained(uint id) => _values[_gains.First(gain => gain.Id == id).Place];

    void End()
    {
        StartTime = 0;
        if (Rounds > DoneRounds)
            hero.GetReward(Resource.Energy, Rounds - DoneRounds, nameof(Sweep), GainKind.Promised);
    }

    /// <summary>Skips the time of one round, for a ticket or with the super VIP service. Time already waited counts for the next round.</summary>
    void SkipWait()
    {
        if (IsInstant || hero.Pay(Resource.RaidTickets, 1, nameof(Sweep)))
            StartTime -= Math.Min(RoundSeconds, StartTime - 1);
    }

    /// <summary>Clears the layer once, or a share of it. False if the bag was full before the end.</summary>
    bool ClearLayer(double share)
    {
        bool all;
        long[] before = [.. _gains.Select(gain => hero.GetItemAmount(gain.Id))];
        var (level, exp) = (hero.GetLevel(), hero.GetExp());
        DoneRounds++; // first, so that a round that throws is not repeated
        hero.SellsFoundGear = true;
        try
        {
            all = new GameMap(Layer, (int)hero._uEnterLevelTimes.data++).Sweep(hero, share);
        }
        finally
        {
            hero.SellsFoundGear = false;
        }
        hero.Did(Deed.SetOut);
        if (!IsInstant)
            hero.PassBonusTime(RoundSeconds);
        foreach (var (i, (place, id)) in _gains.Index())
            _values[place] = (uint)Math.Clamp(_values[place] + (id == Resource.Exp ? hero.ExpSince(level, exp) : hero.GetItemAmount(id) - before[i]), 0, uint.MaxValue);
        return all;
    }
}
