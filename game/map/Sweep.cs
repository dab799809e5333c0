using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Layers that are cleared without him. He pays the way down for some rounds, each takes its time, and what they bring lands in his bag.</summary>
public sealed class Sweep(Player hero) : ISavedPart<JsonArray>
{
    public const int MostRounds = 10;

    const uint Minute = 60;
    const int SavedValues = 14, Bettered = 13; // the last is 1 when he has seen the film

    /// <summary>Where what it has brought so far stands among the values.</summary>
    static readonly (int Place, uint Id)[] _gains = [(5, Resource.Gold), (6, Resource.Obsidian), (7, Resource.PetFood), (8, Resource.Exp), (9, Resource.PetBalls)];

    readonly ArrayTemplate_UINT _values = new(SavedValues);

    /// <summary>He knows enough of the dungeon for it, or has a ticket.</summary>
    public bool IsOpen => GameSwitch._bSwitchRaid && (hero.GetMaxMapLev() >= GameSwitch._raidLayer || Tickets > 0 || IsInstant);

    /// <summary>When its rounds began; 0 while none is under way.</summary>
    uint Start { get => _values[0]; set => _values[0] = value; }

    public uint Rounds { get => _values[1]; private set => _values[1] = value; }

    /// <summary>Rounds whose loot he has.</summary>
    public uint Done { get => _values[2]; private set => _values[2] = value; }

    public uint Layer { get => _values[4]; private set => _values[4] = value; }

    public bool IsRunning => Start != 0;

    /// <summary>It is over, and he hasn't looked at what it has brought.</summary>
    public bool IsOver => !IsRunning && Layer != 0;

    /// <summary>One or the other: the next one has to wait.</summary>
    public bool IsOut => IsRunning || IsOver;

    /// <summary>Seconds until the next round is done; 0 if one is, and waits for <see cref="Settle"/>.</summary>
    public uint Remaining => Done < Passed / Length ? 0 : Length - (uint)(Passed % Length);

    public IEnumerable<(uint Id, uint Amount)> Gains => _gains.Select(gain => (gain.Id, _values[gain.Place]));

    /// <summary>What a film adds to it, once.</summary>
    public (int Exp, int Gold, int Food) Bonus =>
        IsOver && _values[Bettered] == 0 ? Player.BonusFor(Gained(Resource.Exp), Gained(Resource.Gold), Gained(Resource.PetFood)) : default;

    /// <summary>Seconds that so many rounds would take now. Tickets spare him the first of them.</summary>
    public long TimeFor(int rounds) => IsInstant ? 0 : Math.Max(0, rounds - Tickets) * Length;

    static GameApplication Game => GameApplication.Instance;

    static uint Length => Math.Max(1, GameSwitch._raidTime);

    long Passed => Math.Max(0, (long)Game.GetServerTime() - Start);

    public long Tickets => hero.GetItemAmount(Resource.RaidTickets);

    bool IsInstant => hero.IsSuperVIP();

    bool HasRoom => hero.GetItemPackage().GetEmptySlotAmount() > 0;

    /// <summary>Sends for what a layer holds. False without energy for it, or while another sweep goes on.</summary>
    public bool Begin(uint layer, int rounds)
    {
        rounds = (int)Math.Min(rounds, Math.Min(MostRounds, hero.GetEnergy()));
        if (!IsOpen || rounds < 1 || IsRunning || Game.GetServerTime() == 0 || !hero.Pay(Resource.Energy, rounds, nameof(Sweep)))
            return false;
        Forget();
        (Start, Rounds, Layer) = (Game.GetServerTime(), (uint)rounds, layer);
        return true;
    }

    /// <summary>Hands over what the rounds have brought that are done by now.</summary>
    /// <param name="ends">He doesn't want to wait any longer: he gets his part of this round, and the energy for all others back.</param>
    public void Settle(bool ends = false)
    {
        if (Game.Mode != FightMode.None)
            return; // at home: whoever learns from it in the midst of a fight is as good as new
        hero.UpdateTimeEvent(); // what a night has brought counts for the new day
        if (IsRunning && Game.GetServerTime() != 0)
            Start = Math.Min(Start, Game.GetServerTime()); // the clock was ahead
        if (!IsRunning || Game.GetServerTime() == 0 || !(ends || IsInstant || Tickets > 0 || Done < Passed / Length))
            return;
        bool room = true;
        Game.AsOnLayer(() =>
        {
            while (Done < Rounds && (Done < Passed / Length || IsInstant || Tickets > 0) && (room = HasRoom))
            {
                if (Done >= Passed / Length)
                    SkipWait();
                room = Clear(1);
            }
            if (ends && Done < Rounds && (room = HasRoom))
                room = Clear(Passed % Length / (double)Length);
        });
        if (!room)
            uiManager.Instance.HintText("1211", bad: true);
        if (ends || !room || Done >= Rounds)
            End();
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Films that can still shorten it today.</summary>
    public int FilmsLeft => IsRunning && GameSwitch._videoForRaidTime > 0 && GameSwitch._nRaidTimeNum > 0 ? hero._nRaidTimeVideoNum.data : 0;

    /// <summary>He has seen a film meanwhile: it is as if it had been a long one. False if the last round ended during it.</summary>
    public bool Hurry()
    {
        if (FilmsLeft <= 0)
            return false;
        Start -= Math.Min(GameSwitch._videoForRaidTime * Minute, Start - 1);
        hero._nRaidTimeVideoNum.data--;
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>He has seen the film about what it has brought.</summary>
    public void TakeBonus()
    {
        hero.TakeBonus(Bonus);
        _values[Bettered] = 1;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>He has seen what it has brought. Who needs no films has what one adds to it, too.</summary>
    public void Forget()
    {
        if (IsOver && hero.IsBuyADVIP())
            TakeBonus();
        for (int i = 0; i < SavedValues; i++)
            _values[i] = 0;
    }

    public JsonArray PackJsonData() => IsOut ? [.. _values.Select(static value => value.Digits())] : [];

    public void UnpackFromJsonData(JsonNode data)
    {
        foreach (var (i, value) in (data as JsonArray ?? []).Take(SavedValues).Index())
            _values[i] = value.As(0u);
    }

    uint Gained(uint id) => _values[_gains.First(gain => gain.Id == id).Place];

    void End()
    {
        Start = 0;
        if (Rounds > Done)
            hero.GetReward(Resource.Energy, Rounds - Done, nameof(Sweep), GainKind.Promised);
    }

    /// <summary>A ticket, or the best service, does a round at once. The others go on as if it had taken its time.</summary>
    void SkipWait()
    {
        if (IsInstant || hero.Pay(Resource.RaidTickets, 1, nameof(Sweep)))
            Start -= Math.Min(Length, Start - 1);
    }

    /// <summary>Does a round, or a part of it. False if not all that it brought found room.</summary>
    bool Clear(double share)
    {
        bool all;
        long[] before = [.. _gains.Select(gain => hero.GetItemAmount(gain.Id))];
        var (level, exp) = (hero.GetLevel(), hero.GetExp());
        Done++; // first of all: a round that stumbles isn't done again
        hero.SellsFinds = true;
        try
        {
            all = new GameMap(Layer, (int)hero._uEnterLevelTimes.data++).Sweep(hero, share);
        }
        finally
        {
            hero.SellsFinds = false;
        }
        hero.Did(Deed.SetOut);
        if (!IsInstant)
            hero.PassBonusTime(Length);
        foreach (var (i, (place, id)) in _gains.Index())
            _values[place] = (uint)Math.Clamp(_values[place] + (id == Resource.Exp ? hero.ExpSince(level, exp) : hero.GetItemAmount(id) - before[i]), 0, uint.MaxValue);
        return all;
    }
}
