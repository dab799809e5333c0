using System.Numerics;

namespace Gloamhold;

// A layer around him: what comes with it, and what windows and tunes make of what happens there.
public sealed partial class GameApplication
{
    const uint ProudLayer = 10; // from here on people tell whose gatekeeper they have beaten

    const string Skirmish = "fight"; // the tune of all fights but the great ones

    readonly Dictionary<string, float> _interrupted = []; // tunes, and where they were

    void Stand(GameMap map, (int X, int Y) at)
    {
        Run?.End();
        Run = new(GetPlayer()!, map, at) { IsDistracted = () => Windows.HasDialog(floor: 1) };
        var taken = new HashSet<GameMapBlock>();
        map.Changed += block =>
        {
            if (map.Race is not null || !block.IsCleared || !taken.Add(block))
                return; // saving at each packet would make a race stumble
            GetPlayer()!.Harvest(block);
            Data.SaveUserData(); // what a chest holds isn't drawn anew
            Windows.Changed();
        };
        Run.Reached += map.IsTrial ? () => Scene.Post(() => LeaveGame(false)) : () => OfferWayDown(map);
        Run.Changed += TurnToFight;
        Run.Fallen += AskToRise;
        Hear(map);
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

    /// <summary>What he is told and asked there has its windows.</summary>
    void Hear(GameMap map)
    {
        map.PortalGuarded += () =>
        {
            if (GetPlayer()!.HasFreeStep(map.Layer) || !LacksEnergy()) // else he would fight for a way that he can't go
                Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsNeedKillBoss);
        };
        map.Spoke += page => Windows.Of<uiLayerEvent>().SetInfo(page);
        map.Answered += () =>
        {
            if (Windows.IsOpen<uiLayerEvent>())
                Windows.Of<uiLayerEvent>().Close();
        };
        map.CartOpened += () => Windows.Show<uiLayerEventShop>();
        map.SocketsPromised += () => Windows.Show<uiLayerEventEmbed>();
        map.Offered += rights => Windows.Of<uiLayerAddon>().Offer(rights, map.Choose);
        map.Blessed += rune =>
        {
            if (rune._id == MapLevelConfig.Bedsheet && Windows.IsOpen<uiGame>())
                Windows.Of<uiGame>().Explain(rune); // nobody guesses what it is for
        };
    }

    /// <summary>He stands at an open way down. Without energy for it he is led to some, else the doorman greets him.</summary>
    void OfferWayDown(GameMap map)
    {
        if (map.IsNextFree || !LacksEnergy())
            Windows.Of<uiDoorman>().Greet();
    }

    /// <summary>He has fallen: he gets up, or goes home if he would have to pay for it. He is asked until he has decided, for he may look for gems first.</summary>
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
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRelive, () => Expedition.Rise(hero), () => LeaveGame(true), price);
        Windows.Of<uiTip>().OfferFilm("80026", hero.VideosForRising, hero.RiseForVideo);
        if (hero.HelpInNeed is not { } pack)
            return;
        hero.LookAt(pack); // at home he finds it again
        Windows.Of<uiTip>().OfferPack(pack);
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
    internal void AskForNews()
    {
        if (Run?.Map is not { } map)
            return; // he went home at once
        if (map.Layer >= ProudLayer && map.HasGatekeeper && !Data._dicLevelPlayInfo.ContainsKey(map.Layer))
            Network?.RequestDoorOpeners(map.Layer);
        CheckSealedLandInfo(); // monsters leave something for it
        if (map.Race is null && Data.GetLenders().Length == 0)
            Network?.RequestRankListInfo(eC2SRankType.eC2SRTPlayerPvp);
    }

    /// <summary>A fight has begun, or is over. What he was reading is put away: nobody fights, or goes home, from behind a window.</summary>
    void TurnToFight()
    {
        PlayMusic();
        if (Run!.Fight is null)
            return;
        Sound.Listen(Vector3.Zero, CameraView.Fight.Yaw); // it has a place of its own
        Windows.PutAway();
    }

    /// <summary>A fight interrupts the layer's tune and what is heard there besides; then that goes on where it was. So does the tune of the fights: most are over before its first bars are.</summary>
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
        if (fight is null)
            Sound.Ambience.Play(map.Config.Ambience);
        else
            Sound.Ambience.Stop();
    }
}
