namespace Gloamhold;

/// <summary>The fights outside the dungeon, one at a time: against the hero of another player, or against a single monster. It leads the hero out of the town and home again.</summary>
public sealed partial class GamePvp(GameApplication game)
{
    const float LookSeconds = 1, CountSeconds = 3; // until the first blow
    const float DuelDamage = .5f; // heroes strike each other more softly than they strike monsters
    const float CheerSeconds = 1.8f, FallenSeconds = .4f;

    readonly List<uint> _given = []; // statuses that the fight has laid on the hero
    SideFight? _fight;

    /// <summary>The fight that is on.</summary>
    public Duel? Duel { get; private set; }

    Player Hero => game.GetPlayer()!;

    public IRole? GetPVPTarget() => Duel?.Foe;

    /// <summary>Begins a duel against the hero of another player, as the server has kept him. False if that can't be read, or if another fight is on.</summary>
    public bool StartPvp(PlayerInfo pvpTarget, SideFight fight)
    {
        if (Duel is not null || PvpPlayer.Read(pvpTarget._playerdata) is not { } foe)
            return false;
        (foe._idPlayer, foe._uFace) = (pvpTarget._idPlayer, pvpTarget._uFace);
        foe.SetName(pvpTarget._name);
        pvpTarget._level = foe.GetLevel();
        Begin(foe, fight, CountSeconds);
        foreach (uint status in game.Data.GetGameConfig()._pvpStatus)
        {
            foe.GetRoleStatus().AddStatus(status, 0, true, null);
            Lay(status, 1);
        }
        Favour(foe);
        foreach (var fighter in (ReadOnlySpan<IPlayer>)[foe, Hero])
        {
            fighter.SetDamageRate(DuelDamage);
            fighter.CalaculatePlayerAttr();
            fighter.ResetHp(0); // of what he has now
            fighter.ResetMp(0);
        }
        fight.Ready?.Invoke();
        return true;
    }

    /// <summary>Begins a fight against a monster. False if another one is on.</summary>
    public bool StartPve(MonsterData mdata, SideFight fight)
    {
        if (Duel is not null)
            return false;
        var foe = new Monster(mdata, ais: fight.Tricks);
        foe.SetMaxHp(fight.MaxHp);
        Begin(foe, fight, LookSeconds);
        if (fight.Hp > 0)
            foe.ResetHp(fight.Hp);
        fight.Ready?.Invoke();
        return true;
    }

    /// <summary>The player wants to leave before the end.</summary>
    public void AskToLeave()
    {
        if (_fight?.Leaving is { } own)
            own();
        else if (Duel is { } duel)
            game.AskToFlee(duel);
    }

    /// <summary>Lays a status on the hero, so often, for this fight only.</summary>
    public void Lay(uint status, int copies)
    {
        for (int i = 0; i < copies; i++)
            Hero.GetRoleStatus().AddStatus(status, 0, true, null);
        _given.Add(status);
    }

    void Begin(IRole foe, SideFight fight, float wait)
    {
        _fight = fight;
        bool watched = game.IsWatched;
        game.LeaveTown(fight.Mode);
        Hero.CalaculatePlayerAttr();
        var stage = watched ? new ArenaStage(game.Scene.Root, game.Library, foe is Monster) : null;
        var place = stage?.Node ?? new Node("stage", game.Scene.Root);
        Duel = new(Hero, foe) { Wait = wait, Left = fight.Seconds, TimeUp = fight.TimeUp };
        Duel.Ended += End;
        new Node("fight", place).Add(Duel);
        game.ShowDuel(Duel);

        void End(FightResult result)
        {
            game.Sound.Interface.Play(result == FightResult.Won ? "arenacheer" : "arenasigh");
            if (result == FightResult.Lost && Hero.GetHp() > 0)
                game.Windows.HintText("1675", bad: true); // his time was up
            if (result == FightResult.Won && Hero.GetTransform() is { } winner)
                stage?.Admire(winner);
            var told = new SideResult(result, Duel.Passed, Hero.GetHp(), Hero.GetMp(), foe.GetHp(), DamageTaken.Of(foe));
            Duel.Later("end", result == FightResult.Won ? CheerSeconds : FallenSeconds, () => GoHome(told, place));
        }
    }

    /// <summary>The server can help whoever is the stronger one by far: for each so much more power he gets a status once more, as often as it can lie on him.</summary>
    void Favour(PvpPlayer foe)
    {
        uint status = GameSwitch._PVPFightStatus, gap = GameSwitch._PVPFightOffset;
        if (status == 0 || gap == 0 || game.Data.GetStatusData(status) is not { } data)
            return;
        long lead = (long)Hero.GetFightVaule() - foe.GetFightVaule();
        int copies = (int)Math.Min(Math.Abs(lead) / gap, Math.Max(0, data._nOverlay) + 1);
        if (lead > 0)
            Lay(status, copies);
        else
            for (int i = 0; i < copies; i++)
                foe.GetRoleStatus().AddStatus(status, 0, true, null);
    }

    void GoHome(SideResult result, Node place)
    {
        var (fight, foe) = (_fight!, Duel!.Foe);
        (_fight, Duel) = (null, null);
        foreach (uint status in _given)
            Hero.GetRoleStatus().RemoveStatus(status, -1);
        _given.Clear();
        Hero.SetDamageRate(1);
        foe.Destory();
        Hero.Destory();
        place.Destroy();
        game.Sound.Ambience.Stop();
        game.Scene.Guard(null, game.ComeHome); // even if the town stumbles, what the fight has brought is told and kept
        game.Scene.Guard(null, () => fight.Ended(result));
        game.Data.SaveUserData();
    }
}
