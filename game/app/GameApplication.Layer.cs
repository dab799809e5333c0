using System.Numerics;

namespace Gloamhold;

// Sets up a layer, and connects its events with windows and music.
public sealed partial class GameApplication
{
    const uint FirstRecordedLayer = 10; // from this layer on, players see who else has beaten the gatekeeper

    const string FightTune = "fight"; // the tune of ordinary fights

    readonly Dictionary<string, float> _tunePositions = []; // the positions of interrupted tunes in seconds, by name

    void StartExpedition(GameMap map, (int X, int Y) at)
    {
        Run?.End();
        Run = new(GetPlayer()!, map, at) { IsDistracted = () => Windows.HasDialog(floor: 1) }; // a dialog above the ordinary windows
        var clearedBlocks = new HashSet<GameMapBlock>();
        map.Changed += block =>
        {
            if (map.Race is not null || !block.IsCleared || !clearedBlocks.Add(block))
                return; // saving after each pick-up would make a race stutter
            GetPlayer()!.CountUsedBlock(block);
            Data.SaveUserData(); // so that the player can't draw the content of a chest again by closing the game
            Windows.Changed();
        };
        Run.PortalReached += map.IsTrial ? () => Scene.Post(() => LeaveGame(bDead: false)) : () => OfferWayDown(map);
        Run.FightChanged += OnFightChanged;
        Run.Fallen += AskToRise;
        ConnectWindows(map);
        var node = new Node("run", Scene.Root);
        node.Add(Run);
        if (map.Race is null)
            Run.Later("the doorman dresses", seconds: 2, () => Windows.Of<uiDoorman>().Dress());
        if (map.Race is null && GetPlayer()!.GetMaxMapLev() <= BeginnerGuide.LastLayer)
            node.Add(new BeginnerGuide(Run));
        Windows.SkipsRefresh = Title is not null;
        Windows.ShowMask();
        if (map.Race is { } race)
            ShowRace(race);
        else
            Windows.ShowWnd(eUIGameWndType.eUIGameType);
        map.OnHeroArrived(GetPlayer()!);
        Data.SaveUserData();
        node.Run(BuildLayerView(Run, node));
    }

    /// <summary>Connects the events of a layer with the windows that show them.</summary>
    void ConnectWindows(GameMap map)
    {
        map.PortalGuarded += () =>
        {
            if (GetPlayer()!.IsNextLayerFree(map.Layer) || !LacksEnergy()) // without energy for the next layer, beating the gatekeeper would be useless
                Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsNeedKillBoss);
        };
        map.StrangerSpoke += page => Windows.Of<uiLayerEvent>().SetInfo(page);
        map.Answered += () =>
        {
            if (Windows.IsOpen<uiLayerEvent>())
                Windows.Of<uiLayerEvent>().Close();
        };
        map.CartOpened += () => Windows.Show<uiLayerEventShop>();
        map.SocketsPromised += () => Windows.Show<uiLayerEventEmbed>();
        map.AdvantagesOffered += rights => Windows.Of<uiLayerAddon>().Offer(rights, map.ChooseAdvantage);
        map.RuneTaken += rune =>
        {
            if (rune._id == MapLevelConfig.Bedsheet && Windows.IsOpen<uiGame>())
                Windows.Of<uiGame>().Explain(rune); // players don't guess what this rune does
        };
    }

    /// <summary>Called when the hero stands at an open way down. Opens the doorman's window, or offers energy if the hero has none for the next layer.</summary>
    void OfferWayDown(GameMap map)
    {
        if (map.IsWayDownFree || !LacksEnergy())
            Windows.Of<uiDoorman>().Greet();
    }

    /// <summary>Called in each frame while the hero lies on the ground. Asks whether he gets up or goes home. The question returns after other dialogs, such as the gem store.</summary>
    void AskToRise()
    {
        if (Windows.HasDialog())
            return;
        var hero = GetPlayer()!;
        long price = Expedition.PriceOfRising(hero);
        if (price == 0)
        {
            Windows.Of<uiTip>().Ask(TipLook.All[eCommonTipType.eCommonTipsRelive] with { Answer = TipAnswer.Ok }, () => Expedition.Rise(hero));
            return;
        }
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRelive, () => Expedition.Rise(hero), () => LeaveGame(bDead: true), price);
        Windows.Of<uiTip>().OfferFilm("80026", hero.VideosForRising, hero.RiseForVideo);
        if (hero.RevivePack is not { } pack)
            return;
        hero.MarkOfferSeen(pack); // starts the offer, so that it is also in the store at home
        Windows.Of<uiTip>().OfferPack(pack);
    }

    /// <summary>Builds the picture of a layer behind the mask, one step per frame, so that no frame takes long.</summary>
    IEnumerator<Wait> BuildLayerView(Expedition run, Node node)
    {
        if (Title is not null)
            Foresight.Prepare(Scene, Library, run.Map.Layer);
        try
        {
            yield return Wait.Frame; // the hero arrives
            yield return Wait.Frame; // the game is saved
            yield return Wait.Frame;
            RequestLayerData();
            PlayMusic();
            if (Title is null)
                yield break; // the game runs without a picture
            yield return Wait.Frame;
            var view = new LayerView(run);
            yield return Wait.Frame;
            new Node("layer", node).Add(view);
            yield return Wait.Frame;
            view.ShowKnown();
            run.View = view;
            yield return Wait.Frame;
            Windows.SkipsRefresh = false;
            yield return Wait.Frame;
            Canvas.WarmUpNode = Windows.Of<uiGame>().Node;
            for (int frame = 0; frame <= LayerView.FramesToBuild; frame++)
                yield return Wait.Frame;
            Canvas.WarmUpNode = Scene.Root;
            yield return Wait.Frame;
        }
        finally
        {
            Windows.SkipsRefresh = false;
            Windows.ShowMaskFadeOut();
        }
    }

    /// <summary>Asks the server for the data that the current layer needs, such as other players' victories.</summary>
    internal void RequestLayerData()
    {
        if (Run?.Map is not { } map)
            return; // the hero has already gone home
        if (map.Layer >= FirstRecordedLayer && map.HasGatekeeper && !Data._dicLevelPlayInfo.ContainsKey(map.Layer))
            Network?.RequestDoorOpeners(map.Layer);
        CheckSealedLandInfo(); // monsters drop things for the sealed land
        if (map.Race is null && Data.GetArenaLeaders().Length == 0)
            Network?.RequestRankListInfo(eC2SRankType.eC2SRTPlayerPvp);
    }

    /// <summary>Called when a fight begins or ends. Closes all dialogs at its beginning, so that nobody fights, or comes home, behind a window.</summary>
    void OnFightChanged()
    {
        PlayMusic();
        if (Run!.Fight is null)
            return;
        Sound.Listen(Vector3.Zero, CameraView.Fight.Yaw); // fights take place at the origin of the world
        Windows.CloseDialogs();
    }

    /// <summary>Plays the right tune. The tunes of the layer and of ordinary fights continue where they were interrupted: fights are so short that one would only hear the beginning.</summary>
    void PlayMusic()
    {
        var (fight, map) = (Run!.Fight, Run.Map);
        string tune = fight switch
        {
            _ when map.Race is not null => "raid",
            null => map.Config.Music,
            { Monsters: [{ IsBoss: true }, ..] } => "fight_boss",
            _ => FightTune,
        };
        if (Sound.Music.Sound is { } last && last != tune && (last == FightTune || last == map.Config.Music))
            _tunePositions[last] = Sound.Music.Position;
        Sound.Music.Play(tune);
        if (_tunePositions.Remove(tune, out float at))
            Sound.Music.Position = at;
        if (fight is null)
            Sound.Ambience.Play(map.Config.Ambience);
        else
            Sound.Ambience.Stop();
    }
}
