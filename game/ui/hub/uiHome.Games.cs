namespace Gloamhold;

// The island of the games, and the guests who are there for a while.
public sealed partial class uiHome
{
    readonly Widget _games = null!, _arena = null!, _mountain = null!, _guards = null!, _stall = null!, _sealed = null!;
    readonly Button _toGames = null!;

    bool _atGames;

    /// <summary>Moves to the games or back. The signs show when the camera has arrived.</summary>
    void OnClickOnward()
    {
        if (Game.Title is { Node.Gone: false } or { Town.IsLeaping: true })
            return; // the hero is still on his way
        _atGames = !_atGames;
        RequestGuests();
        if (Game.Title is not { Town: var town })
            return;
        var signs = _atGames ? _games : _square;
        signs.Alpha = 0;
        town.Visit(_atGames, () => signs.FadeTo(1, MaskFadeTime).Real());
    }

    /// <summary>Leads back to the town square. Called for another hero, to whom the games may be closed.</summary>
    public void GoToSquare()
    {
        if (_atGames)
            OnClickOnward();
    }

    /// <summary>Lets the metal from a mine fly to its number in the town.</summary>
    public void FlyMetal(Mine mine, long count) =>
        FlyingPrizes.Fly(_square["Mine"], _txtMetal.Prepend(_txtMoney).ElementAt((int)mine.Type), Data.GetItemData(mine.Metal)!._icon, count);

    void OnClickArena()
    {
        if (Hero.GetMaxMapLev() >= Data.GetGameConfig()._topbattle.data)
            Windows.Show<uiSelectArena>(); // lets the player choose an arena
        else
            uiSelectArena.Enter<uiArena>(GameSwitch._bSwitchPvp);
    }

    void OnClickWooden() => Game.Train();

    /// <summary>Asks the server which guests are at the games.</summary>
    public void RequestGuests()
    {
        if (_hasEntered && Hero.GetMaxMapLev() >= FullTownLayer)
        {
            Game.Network?.RequestMonsterAttackInfo();
            Game.CheckSealedLandInfo();
        }
    }

    /// <summary>Shows the guests at the games. Mount Hiccup is drawn while he has health left, but his sign stays until his visit ends.</summary>
    void ShowGuests()
    {
        uint now = Game.GetServerTime();
        var state = Data._monsterAttack;
        bool celebrated = state?.IsCelebrated(now) == true, here = state?.IsHere(now) == true, open = Data._sealedLand?.IsOpen(now) == true;
        (_mountain.Active, _stall.Active, _sealed.Active) = (here, celebrated, open);
        _toGames["new"].Active = Hero.HasArenaReward || _sealed["new"].Active || News.HasReachableNews(typeof(uiPveCenter));
        _toGames["icon"].Icon = here ? "mounthiccup" : open ? "grandmotherweather" : "arena";
        var boss = here ? Data.GetMonsterData(state!.BossId) : null;
        if (boss is not null)
            _mountain["sign/txt"].Text = $"{boss.getName()} · {MathF.Ceiling(state!.HealthShare * 100):0}%";
        string[] guards = [Guard(0), Guard(1), Guard(2)];
        _guards.Active = guards.Any(static guard => guard.Length > 0);
        Game.Title?.Town.SetGuests([state?.CurBossHp > 0 && boss is not null ? boss._prefab : "", .. guards, celebrated ? "counterpenguin" : "", open ? "grandmotherweather" : ""]);

        string Guard(int guard) => here && state!.IsGuardReady(guard, now) && Data.GetMonsterData(state.GuardOf(guard, Hero.GetMaxMapLev(), now)) is { } monster ? monster._prefab : "";
    }
}
