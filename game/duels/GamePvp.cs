namespace Gloamhold;

/// <summary>Runs the fights outside the dungeon, one at a time, against another hero or a single monster. Leads the hero out of the town and home again.</summary>
public sealed partial class GamePvp(GameApplication game)
{
    const float MonsterFightDelay = 1, DuelCountdown = 3; // seconds until the first blow
    const float DuelDamageRate = .5f; // heroes do less damage to each other than to monsters
    const float VictorySeconds = 1.8f, DefeatSeconds = .4f;

    readonly List<uint> _temporaryStatuses = [];
    readonly Queue<Action> _shownAtHome = [];
    TownFightSettings? _fight;

    public Duel? Duel { get; private set; }

    Player Hero => game.GetPlayer()!;

    public IRole? GetPVPTarget() => Duel?.Foe;

    /// <summary>Begins a duel against another hero. Returns false if his build can't be read, or if another fight is under way.</summary>
    public bool StartPvp(PlayerInfo pvpTarget, TownFightSettings fight)
    {
        if (Duel is not null || PvpPlayer.Read(pvpTarget._playerdata) is not { } foe)
            return false;
        (foe._idPlayer, foe._uFace) = (pvpTarget._idPlayer, pvpTarget._uFace);
        foe.SetName(pvpTarget._name);
        pvpTarget._level = foe.GetLevel();
        Begin(foe, fight, DuelCountdown);
        foreach (uint status in game.Data.GetGameConfig()._pvpStatus)
        {
            foe.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, skillOwner: null);
            AddTemporaryStatus(status, copies: 1);
        }
        FavourStronger(foe);
        foreach (var fighter in (ReadOnlySpan<IPlayer>)[foe, Hero])
        {
            fighter.SetDamageRate(DuelDamageRate);
            fighter.CalaculatePlayerAttr();
            fighter.ResetHp(0); // to the maximum, which has just changed
            fighter.ResetMp(0);
        }
        fight.Ready?.Invoke();
        return true;
    }

    /// <summary>Begins a fight against a monster. Returns false if another fight is under way.</summary>
    public bool StartPve(MonsterData mdata, TownFightSettings fight)
    {
        if (Duel is not null)
            return false;
        var foe = new Monster(mdata, tricks: fight.Tricks);
        foe.SetMaxHp(fight.MaxHp);
        Begin(foe, fight, MonsterFightDelay);
        if (fight.Hp > 0)
            foe.ResetHp(fight.Hp);
        fight.Ready?.Invoke();
        return true;
    }

    /// <summary>Called when the player wants to leave before the end.</summary>
    public void AskToLeave()
    {
        if (_fight?.LeaveRequested is { } own)
            own();
        else if (Duel is { } duel)
            game.AskToFlee(duel);
    }

    /// <summary>Shows something when the hero is home from his fight, or at once if he is in none.</summary>
    public void ShowAtHome(Action show)
    {
        if (Duel is null)
            show();
        else
            _shownAtHome.Enqueue(show);
    }

    /// <summary>Gives the hero one or more copies of a status, for this fight only.</summary>
    public void AddTemporaryStatus(uint status, int copies)
    {
        for (int i = 0; i < copies; i++)
            Hero.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, skillOwner: null);
        _temporaryStatuses.Add(status);
    }

    void Begin(IRole foe, TownFightSettings fight, float startDelay)
    {
        _fight = fight;
        bool watched = game.IsWatched;
        game.LeaveTown(fight.Mode);
        Hero.CalaculatePlayerAttr();
        var stage = watched ? new ArenaStage(game.Scene.Root, game.Library, foe is Monster) : null;
        var place = stage?.Node ?? new Node("stage", game.Scene.Root);
        Duel = new(Hero, foe) { StartDelay = startDelay, SecondsLeft = fight.TimeLimit, TimeUp = fight.TimeUp };
        bool isCounted = false;
        Duel.Ended += End;
        Hero.Killed += OnKilled;
        Duel.FoeFell += CountVictory; // for other heroes, who don't raise Killed
        new Node("fight", place).Add(Duel);
        game.ShowDuel(Duel);

        void OnKilled(Monster beaten) => CountVictory(); // in the same moment as the loot comes

        void CountVictory()
        {
            Hero.ReportEnd(); // already now, because the report of the victory contains the end of the fight
            CountResult(FightResult.Won);
        }

        void CountResult(FightResult result)
        {
            if (isCounted)
                return;
            isCounted = true;
            game.Scene.Guard(null, () => fight.Ended(new(result, Duel.SecondsPassed, foe.GetHp(), DamageTaken.Of(foe)))); // guarded: even if that fails, the hero must come home
            game.Data.SaveUserData();
        }

        void End(FightResult result)
        {
            Hero.Killed -= OnKilled;
            CountResult(result);
            game.Sound.Interface.Play(result == FightResult.Won ? "arenacheer" : "arenasigh");
            if (result == FightResult.Lost && Hero.GetHp() > 0)
                game.Windows.HintText("1675", bad: true); // he is alive, so he has lost because the time is up
            if (result == FightResult.Won && Hero.GetTransform() is { } winner)
                stage?.ZoomOnWinner(winner);
            Duel.Later("end", result == FightResult.Won ? VictorySeconds : DefeatSeconds, () => GoHome(foe, place));
        }
    }

    /// <summary>Gives the fighter with more power a status that the server has chosen. The larger his lead, the more copies, up to the status's limit.</summary>
    void FavourStronger(PvpPlayer foe)
    {
        uint status = GameSwitch._PVPFightStatus, gap = GameSwitch._PVPFightOffset;
        if (status == 0 || gap == 0 || game.Data.GetStatusData(status) is not { } data)
            return;
        long lead = (long)Hero.GetFightVaule() - foe.GetFightVaule();
        int copies = (int)Math.Min(Math.Abs(lead) / gap, Math.Max(0, data._nOverlay) + 1);
        if (lead > 0)
            AddTemporaryStatus(status, copies);
        else
            for (int i = 0; i < copies; i++)
                foe.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, skillOwner: null);
    }

    void GoHome(IRole foe, Node place)
    {
        (_fight, Duel) = (null, null);
        foreach (uint status in _temporaryStatuses)
            Hero.GetRoleStatus().RemoveStatus(status, count: -1); // all copies
        _temporaryStatuses.Clear();
        Hero.SetDamageRate(1);
        foe.Destory();
        Hero.Destory();
        place.Destroy();
        game.Sound.Ambience.Stop();
        game.Scene.Guard(null, game.ComeHome);
        while (_shownAtHome.TryDequeue(out var show))
            game.Scene.Guard(null, show);
        game.Data.SaveUserData();
    }
}
