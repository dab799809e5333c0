using System.Text.Json;

namespace Gloamhold;

// The way into the dungeon, from layer to layer, and home.
public sealed partial class GameApplication
{
    const float FirstHintDelay = .5f; // seconds

    static readonly TipLook _layerLost = new("@layerLost", "@wokeAtHome");

    /// <summary>The hero's run on the current layer; null while he is at home.</summary>
    public Expedition? Run { get; private set; }

    public GameMap? GetGameMap() => Run?.Map;

    /// <summary>Begins a new run. If the hero has no energy, offers some instead.</summary>
    public void EnterGame(uint idMapLevel)
    {
        var hero = GetPlayer()!;
        if (PayWay(hero))
            BeginRun(hero, Math.Clamp(idMapLevel, 1, (uint)Data.GetGameConfig()._maxMapLevel));
    }

    /// <summary>Takes the hero to a layer from wherever he is, without using energy.</summary>
    /// <param name="page">The page of the layer's floor plans; null for the next one.</param>
    public void GoTo(uint layer, int? page = null)
    {
        if (Run is { Map: { Race: not null } or { IsTrial: true } })
            LeaveGame(bDead: false);
        if (Run is null && Mode != FightMode.None)
            return; // the hero is in a fight outside the dungeon
        layer = Math.Clamp(layer, 1, (uint)Data.GetGameConfig()._maxMapLevel);
        int? earlierEntries = page is { } wanted ? GameMap.GetEntriesForPage(layer, wanted) : null;
        if (Run is null)
            BeginRun(GetPlayer()!, layer, earlierEntries);
        else
            ChangeLayer(GetPlayer()!, layer, earlierEntries);
    }

    void BeginRun(Player hero, uint layer, int? earlierEntries = null)
    {
        hero._uExploreTimes.data++;
        hero.Did(Deed.SetOut);
        hero.ResetRunCounters();
        hero._uLockDoorKey.data = 0;
        hero.ClearReliveTimes();
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCReturnCity);
        EnterDungeon();
        hero.GetItemPackage().ReadyForExplore();
        hero.CalaculatePlayerAttr();
        hero.RestoreHealthAndMana();
        EnterLayer(layer, earlierEntries);
        if (hero._uExploreTimes.data == 1)
            Run!.Later("he looks round", FirstHintDelay, () => Windows.HintText(Input.IsFromGamepad ? "@stickToWalk" : "@tapToWalk"));
    }

    /// <summary>Continues the run in the save. Returns false if there is none, or if it is damaged.</summary>
    public bool ResumeGame()
    {
        if (Data.GetUserData()?._mapdata is not { Length: > 0 } saved || GetPlayer() is not { } hero)
            return false;
        try
        {
            var (map, at) = GameMap.Unpack(saved);
            EnterDungeon();
            StartExpedition(map, at);
            hero.WakeUp();
            foreach (var gear in hero.BetterGear) // the player may not have decided on them before the game was closed
                Windows.Notify?.AddNewItem(gear);
            return true;
        }
        catch (Exception fault) when (fault is JsonException or InvalidDataException or FormatException or InvalidOperationException)
        {
            Log.Error("The saved layer is damaged; the hero wakes up at home.", fault);
            ReturnToTown(hero);
            hero.AddEnergy(1); // replaces the energy that the lost run has cost
            Windows.Of<uiTip>().Ask(_layerLost);
            return false;
        }
    }

    /// <summary>Takes the hero to the next layer, or from the last one to the first. Returns false if he has no energy or has fallen.</summary>
    public bool EnterNextLevel()
    {
        var hero = GetPlayer()!;
        if (hero.GetHp() == 0 || !GetGameMap()!.IsWayDownFree && !PayWay(hero))
            return false;
        ChangeLayer(hero, GetGameMap()!.Layer % (uint)Data.GetGameConfig()._maxMapLevel + 1);
        return true;
    }

    void ChangeLayer(Player hero, uint layer, int? earlierEntries = null)
    {
        hero.GetRoleRight().OnEvent(_eRightEvent.LeaveMap);
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCNextLevel);
        hero._uLockDoorKey.data = 0;
        EnterLayer(layer, earlierEntries);
    }

    /// <summary>Ends the run and takes the hero home.</summary>
    /// <param name="bDead">True if the hero has fallen and did not get up again.</param>
    public void LeaveGame(bool bDead)
    {
        var hero = GetPlayer()!;
        bool isRealRun = GetGameMap() is { Race: null, IsTrial: false };
        if (isRealRun)
            hero.LogRun(GetGameMap()!.Layer);
        Run!.End();
        Run = null;
        Mode = FightMode.None;
        hero = RestoreHeroAfterTrial() ?? hero;
        ReturnToTown(hero, bDead);
        ShowTown();
        Sound.Effects.Play("chuansong");
        if (bDead && isRealRun)
            Windows.Of<uiLossStory>().ShowLastRun();
        Network?.RequestMsgList();
    }

    /// <summary>Called when the hero comes home. Ends the effects of the run, stores what he has brought, heals him and saves.</summary>
    void ReturnToTown(Player hero, bool fallen = false)
    {
        hero.GetRoleRight().OnEvent(_eRightEvent.LeaveMap);
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCReturnCity);
        hero._uLockDoorKey.data = 0;
        hero.ResetPackageOpenFlag(bInGame: false);
        hero.CleanupToStorepackage();
        hero.TakeRewardsOfDepth(fallen);
        hero.CalaculatePlayerAttr();
        hero.AddHp(hero.GetMaxHp());
        hero.GetTask().TestDeleteBadMission();
        hero.GetTask().CheckMineTask();
        Data.GetUserData()!._mapdata = "";
        Data.SaveUserData();
    }

    bool PayWay(Player hero) => !LacksEnergy() && hero.Pay(Resource.Energy, 1, nameof(PayWay));

    /// <summary>Returns true if the hero has no energy for a run, and then offers the player some.</summary>
    public bool LacksEnergy()
    {
        if (GetPlayer()!.GetEnergy() > 0)
            return false;
        Windows.Show<uiEnergy>();
        return true;
    }

    void EnterDungeon()
    {
        var hero = GetPlayer()!;
        Mode = FightMode.Dungeon;
        hero.ResetPackageOpenFlag(bInGame: true);
        HideTown();
        Windows.CloseDialogs();
    }

    void HideTown()
    {
        Title?.EndFlight();
        Title?.Town.Node.Active = false;
    }

    void ShowTown()
    {
        Title?.Town.Node.Active = true;
        Title?.Town.Welcome(GetPlayer()!);
        Windows.SkipsRefresh = Title is not null;
        Windows.ShowWnd(eUIGameWndType.eUIHomeType);
        Windows.ShowMaskFadeOut();
        Scene.Root.Run(RefreshWindowsLater());
        Sound.Music.Play("home");
        Sound.Ambience.Stop();
    }

    /// <summary>Refreshes the windows only two frames after the hero has come home, because the first frame has enough to do. The mask hides the delay.</summary>
    IEnumerator<Wait> RefreshWindowsLater()
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        Windows.SkipsRefresh = false;
    }

    /// <param name="earlierEntries">The number of earlier entries, which chooses the floor plan; null for the hero's real number.</param>
    void EnterLayer(uint layer, int? earlierEntries)
    {
        var hero = GetPlayer()!;
        hero.ResetSpoils();
        hero.SetMaxMapLev(layer);
        hero.Did(Deed.ReachedLayer, hero.GetMaxMapLev());
        hero.GetTask().OnFinishTask(); // some missions begin only at a certain layer
        bool isNew = layer <= MapLevelConfig.DrawnLayers && layer == hero.GetMaxMapLev(); // the first layers keep the floor plan that was drawn for them until the hero has got past them
        var map = new GameMap(layer, earlierEntries ?? (isNew ? 0 : (int)hero._uEnterLevelTimes.data));
        map.ChooseMeeting();
        hero._uEnterLevelTimes.data++;
        StartExpedition(map, map.Start);
        Sound.Effects.Play("chuansong2");
    }
}
