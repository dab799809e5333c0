using System.Text.Json;
using Gloamhold.Engine;

namespace Gloamhold;

// The way into the dungeon, from layer to layer, and home.
public sealed partial class GameApplication
{
    const uint ProudLayer = 10; // from here on people tell whose gatekeeper they have beaten

    const float Look = .5f; // seconds

    const string Skirmish = "fight"; // the tune of all fights but the great ones

    static readonly TipLook _lost = new("@layerLost", "@wokeAtHome");

    readonly Dictionary<string, float> _interrupted = []; // tunes, and where they were

    /// <summary>The hero on his layer; null while he is at home.</summary>
    public Expedition? Run { get; private set; }

    public GameMap? GetGameMap() => Run?.Map;

    /// <summary>Begins a new run. Who has no energy is asked to get some.</summary>
    public void EnterGame(uint idMapLevel)
    {
        var hero = GetPlayer()!;
        if (PayWay(hero))
            SetOut(hero, Math.Clamp(idMapLevel, 1, (uint)Data.GetGameConfig()._maxMapLevel));
    }

    /// <summary>Stands on a layer at once, wherever he was, and pays nothing for it.</summary>
    /// <param name="page">Which of its looks it has; the next one if nothing is said.</param>
    public void GoTo(uint layer, int? page = null)
    {
        if (Run is { Map: { Race: not null } or { IsTrial: true } })
            LeaveGame(false);
        if (Run is null && Mode != FightMode.None)
            return; // he fights elsewhere
        layer = Math.Clamp(layer, 1, (uint)Data.GetGameConfig()._maxMapLevel);
        int? visits = page is { } wanted ? GameMap.VisitsTo(layer, wanted) : null;
        if (Run is null)
            SetOut(GetPlayer()!, layer, visits);
        else
            GoOn(GetPlayer()!, layer, visits);
    }

    void SetOut(Player hero, uint layer, int? visits = null)
    {
        hero._uExploreTimes.data++;
        hero.Did(Deed.SetOut);
        hero.BeginHarvest();
        hero._uLockDoorKey.data = 0;
        hero.ClearReliveTimes();
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCReturnCity);
        GoDown();
        hero.GetItemPackage().ReadyForExplore();
        hero.CalaculatePlayerAttr();
        hero.Restore();
        Arrive(layer, visits);
        if (hero._uExploreTimes.data == 1)
            Run!.Later("he looks round", Look, static () => uiManager.Instance.HintText("@tapToWalk"));
    }

    /// <summary>Goes on with the run that the save holds. False if there is none.</summary>
    public bool ResumeGame()
    {
        if (Data.GetUserData()?._mapdata is not { Length: > 0 } saved || GetPlayer() is not { } hero)
            return false;
        try
        {
            var (map, at) = GameMap.Unpack(saved);
            GoDown();
            Stand(map, at);
            hero.WakeUp();
            foreach (var gear in hero.BetterGear) // he hadn't answered yet when the game was closed
                Windows.Notify?.AddNewItem(gear);
            return true;
        }
        catch (Exception fault) when (fault is JsonException or InvalidDataException or FormatException or InvalidOperationException)
        {
            Log.Error("The saved layer is damaged; the hero wakes up at home.", fault);
            Settle(hero);
            hero.AddEnergy(1); // he may want to go there again
            Windows.Of<uiTip>().Ask(_lost);
            return false;
        }
    }

    /// <summary>Goes on to the next layer; below the last one the first one waits. False without energy, or if he has fallen meanwhile.</summary>
    public bool EnterNextLevel()
    {
        var hero = GetPlayer()!;
        if (hero.GetHp() == 0 || !GetGameMap()!.IsNextFree && !PayWay(hero))
            return false;
        GoOn(hero, GetGameMap()!.Layer % (uint)Data.GetGameConfig()._maxMapLevel + 1);
        return true;
    }

    void GoOn(Player hero, uint layer, int? visits = null)
    {
        hero.GetRoleRight().OnEvent(_eRightEvent.LeaveMap);
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCNextLevel);
        hero._uLockDoorKey.data = 0;
        Arrive(layer, visits);
    }

    /// <summary>Ends the run and leads home.</summary>
    /// <param name="bDead">He didn't get up again.</param>
    public void LeaveGame(bool bDead)
    {
        var hero = GetPlayer()!;
        bool walked = GetGameMap() is { Race: null, IsTrial: false };
        if (walked)
            hero.EndHarvest(GetGameMap()!.Layer);
        Run!.End();
        Run = null;
        Mode = FightMode.None;
        hero = BeforeTrial() ?? hero;
        Settle(hero, bDead);
        ShowTown();
        Sound.Effects.Play("chuansong");
        if (bDead && walked)
            Windows.Of<uiLossStory>().Tell();
        Network?.RequestMsgList();
    }

    /// <summary>He is at home: what belonged to his layer ends, and he puts away what he has brought.</summary>
    void Settle(Player hero, bool fallen = false)
    {
        hero.GetRoleRight().OnEvent(_eRightEvent.LeaveMap);
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCReturnCity);
        hero._uLockDoorKey.data = 0;
        hero.ResetPackageOpenFlag(false);
        hero.CleanupToStorepackage();
        hero.TakeRewardsOfDepth(fallen);
        hero.CalaculatePlayerAttr();
        hero.AddHp(hero.GetMaxHp());
        hero.GetTask().TestDeleteBadMission();
        hero.GetTask().CheckMineTask();
        Data.GetUserData()!._mapdata = "";
        Data.SaveUserData();
    }

    /// <summary>He has fallen: he gets up where it was safe, or goes home.</summary>
    public void AskToRise()
    {
        var hero = GetPlayer()!;
        long price = Expedition.PriceOfRising(hero);
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRelive, hero.Relive, () => LeaveGame(true), price);
        if (price > 0)
            Windows.Of<uiTip>().OfferFilm("80026", hero.VideosForRising, hero.RiseForVideo);
        if (hero.HelpInNeed is not { } pack)
            return;
        hero.LookAt(pack); // at home he finds it again
        Windows.Of<uiTip>().OfferPack(pack);
    }

    bool PayWay(Player hero)
    {
        if (hero.GetEnergy() > 0)
        {
            hero.AddEnergy(-1);
            return true;
        }
        Windows.Show<uiEnergy>();
        return false;
    }

    void GoDown()
    {
        var hero = GetPlayer()!;
        Mode = FightMode.Dungeon;
        hero.ResetPackageOpenFlag(true);
        HideTown();
        Windows.PutAway();
    }

    void HideTown()
    {
        Title?.Finish();
        Title?.Town.Node.Active = false;
    }

    void ShowTown()
    {
        Title?.Town.Node.Active = true;
        Title?.Town.Welcome(GetPlayer()!);
        Windows.Rests = Title is not null;
        Windows.ShowWnd(eUIGameWndType.eUIHomeType);
        Windows.ShowMaskFadeOut();
        Scene.Root.Run(LookRound());
        Sound.Music.Play("home");
        Sound.Ambience.Stop();
    }

    /// <summary>The frame in which he comes home has enough to do: the veil hides that the windows look round a frame later.</summary>
    IEnumerator<Wait> LookRound()
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        Windows.Rests = false;
    }

    /// <param name="visits">How often he has been there, if not as often as he has: that chooses the floor plan.</param>
    void Arrive(uint layer, int? visits)
    {
        var hero = GetPlayer()!;
        hero.SetMaxMapLev(layer);
        hero.Did(Deed.ReachedLayer, hero.GetMaxMapLev());
        hero.GetTask().OnFinishTask(); // some missions only wait for him to come so far
        bool isNew = layer <= MapLevelConfig.DrawnLayers && layer == hero.GetMaxMapLev(); // until he has got through one of these, it is the one that was drawn for it
        var map = new GameMap(layer, visits ?? (isNew ? 0 : (int)hero._uEnterLevelTimes.data));
        map.Invite();
        hero._uEnterLevelTimes.data++;
        Stand(map, map.Start);
        Sound.Effects.Play("chuansong2");
    }

    void Stand(GameMap map, (int X, int Y) at)
    {
        Run?.End();
        Run = new(GetPlayer()!, map, at);
        var taken = new HashSet<GameMapBlock>();
        map.Changed += block =>
        {
            if (map.Race is not null || !block.IsCleared || !taken.Add(block))
                return; // saving at each packet would make a race stumble
            GetPlayer()!.Harvest(block);
            Data.SaveUserData(); // what a chest holds isn't drawn anew
            Windows.Changed();
        };
        Run.Reached += map.IsTrial ? () => Scene.Post(() => LeaveGame(false)) : () => Windows.Of<uiDoorman>().Greet();
        Run.Changed += TurnToFight;
        var node = new Node("run", Scene.Root);
        node.Add(Run);
        if (map.Race is null)
            Run.Later("the doorman dresses", 2, () => Windows.Of<uiDoorman>().Dress());
        if (map.Race is null && GetPlayer()!.GetMaxMapLev() <= Lure.LastLayer)
            node.Add(new Lure(Run));
        Windows.Rests = Title is not null;
        Windows.ShowMask();
        if (map.Race is { } race)
            Watch(race);
        else
            Windows.ShowWnd(eUIGameWndType.eUIGameType);
        map.Welcome(GetPlayer()!);
        Data.SaveUserData();
        node.Run(Unfold(Run, node));
    }

    /// <summary>What follows his arrival, one thing a frame, while a veil hides it.</summary>
    IEnumerator<Wait> Unfold(Expedition run, Node node)
    {
        if (Title is not null)
            Foresight.Prepare(Scene, Library, run.Map.Layer);
        try
        {
            yield return Wait.Frame; // he arrives
            yield return Wait.Frame; // he is saved
            yield return Wait.Frame;
            AskForNews();
            PlayMusic();
            Sound.Ambience.Play(run.Map.Config.Ambience);
            if (Title is null)
                yield break; // nobody watches
            yield return Wait.Frame;
            var view = new LayerView(run);
            yield return Wait.Frame;
            new Node("layer", node).Add(view);
            yield return Wait.Frame;
            view.ShowKnown();
            run.View = view;
            yield return Wait.Frame;
            Windows.Rests = false;
            yield return Wait.Frame;
            Canvas.Peek = Windows.Of<uiGame>().Node;
            for (int frame = 0; frame <= LayerView.Frames; frame++)
                yield return Wait.Frame;
            Canvas.Peek = Scene.Root;
            yield return Wait.Frame;
        }
        finally
        {
            Windows.Rests = false;
            Windows.ShowMaskFadeOut();
        }
    }

    /// <summary>Asks the world for what this layer will need of it.</summary>
    void AskForNews()
    {
        if (Run?.Map is not { } map)
            return; // he went home at once
        if (map.Layer >= ProudLayer && map.HasGatekeeper && !Data._dicLevelPlayInfo.ContainsKey(map.Layer))
            Network?.RequestDoorOpeners(map.Layer);
        CheckSealedLandInfo(); // monsters leave something for it
        if (map.Race is null && uiDoorman.Lenders.Length == 0)
            Network?.RequestRankListInfo(eC2SRankType.eC2SRTPlayerPvp);
    }

    /// <summary>A fight has begun, or is over. What he was reading is put away: nobody fights, or goes home, from behind a window.</summary>
    void TurnToFight()
    {
        PlayMusic();
        if (Run!.Fight is not null)
            Windows.PutAway();
    }

    /// <summary>A fight interrupts the layer's tune; then that goes on where it was. So does the tune of the fights: most are over before its first bars are.</summary>
    void PlayMusic()
    {
        var (fight, map) = (Run!.Fight, Run.Map);
        string tune = fight switch
        {
            _ when map.Race is not null => "raid",
            null => map.Config.Music,
            { Monsters: [{ IsBoss: true }, ..] } => "fight_boss",
            _ => Skirmish,
        };
        if (Sound.Music.Sound is { } last && last != tune && (last == Skirmish || last == map.Config.Music))
            _interrupted[last] = Sound.Music.Position;
        Sound.Music.Play(tune);
        if (_interrupted.Remove(tune, out float at))
            Sound.Music.Position = at;
    }
}
