using static Gloamhold.GamePvp._PVPType;

namespace Gloamhold;

// The way into the sealed land.
public sealed partial class GameApplication
{
    internal const string AlreadyBeaten = "40090082";

    /// <summary>Asks how the sealed land stands, unless that is known. Once it is sealed again he asks a last time, for something of his may still be there.</summary>
    public void CheckSealedLandInfo(Action? failed = null)
    {
        if (Data.GetCurEvent(eEventType.eEventSealedLand) is not null ? Data._sealedLand?.IsStale(GetServerTime()) != false
            : !Data._isSealedLandShut && Door.IsOpenTo(typeof(uiSealedLand)))
            Network?.RequestSealedLandInfo(failed: failed);
    }

    /// <summary>The world has told how it stands.</summary>
    /// <param name="land">Nothing if it is shut.</param>
    internal void Learn(SealedLandInfo? land)
    {
        if (land?.IsOpen(GetServerTime()) == false)
            land = null; // a last fight was told
        string begin = land?.BeginTime ?? "";
        if (begin != Data._sealedLandBeginTime)
        {
            (Data._sealedLandBeginTime, Data._showSealedLandStory.data) = (begin, 0);
            Array.Clear(Data._sealedLandRanks);
            Data.SaveCacheData();
        }
        (Data._sealedLand, Data._isSealedLandShut) = (land, land is null);
        Windows.Changed();
    }

    /// <summary>Lays all his wool on an altar. The world takes it from him when it has heard of it.</summary>
    /// <param name="altar">From 0.</param>
    public void GiveWool(int altar)
    {
        if (GetPlayer()!.Lacks(Player.AltarWool, 1))
            return;
        long wool = GetPlayer()!.GetItemAmount(Player.AltarWool);
        AskSealedLand((network, done, failed) => network.RequestSealedLandAltar(altar, wool, GetServerTime(), done, failed), () => Windows.HintText("40000339"));
    }

    /// <summary>Opens a chest there, and shows what was in it.</summary>
    /// <param name="row">1 by his own wool, 2 by that of all, 3 of a tower.</param>
    public void OpenSealedChest(int row, int chest) => AskSealedLand((network, done, failed) => network.RequestSealedLandChest(row, chest, done, failed), () =>
    {
        if (Data._sealedLand is { } land)
            Windows.Of<uiGetTips>().ShowRewards(land.ChestsOf(row).All[chest].Items);
    });

    /// <summary>Asks the world for something while he waits. If there is no answer he is told so.</summary>
    void AskSealedLand(Action<Network, Action, Action> ask, Action done)
    {
        if (Network is not { } network)
        {
            Fail();
            return;
        }
        Windows.ShowWaitingWnd(true);
        ask(network, () =>
        {
            Windows.ShowWaitingWnd(false);
            done();
        }, Fail);

        void Fail() => Refuse("@sealedUnheard");
    }

    /// <summary>Leads the hero to a guard, or to Grandmother Weather, who have as much health as all others have left them.</summary>
    /// <param name="tower">From 0; where a guard stands.</param>
    public void ChallengeSealedLand(int tower)
    {
        if (Network is not { } network || !CanFight())
            return;
        Windows.ShowWaitingWnd(true);
        network.RequestSealedLandInfo(() =>
        {
            Windows.ShowWaitingWnd(false);
            if (CanFight())
                Face(Data._sealedLand!, tower);
        }, () => Refuse(NobodyThere));

        bool CanFight() => MayGo(Data._sealedLand switch
        {
            null or { Part: 1 } => NobodyThere,
            { FightsLeft: 0 } => NoFightsLeft,
            var land when land.FoeAt(tower).Hp < 1 => AlreadyBeaten,
            _ => null,
        });
    }

    /// <summary>Nothing keeps him from a fight. Else he is told what.</summary>
    bool MayGo(string? why)
    {
        if (why is not null)
            Windows.HintText(why, bad: true);
        return why is null;
    }

    /// <summary>He stands before one of them.</summary>
    public void Face(SealedLandInfo land, int tower)
    {
        var foe = land.FoeAt(tower);
        if (Data.GetMonsterData(foe.Id) is not { } monster)
        {
            Windows.HintText(NobodyThere, bad: true);
            return;
        }
        uint number = GetServerTime();
        GetGamePvp().StartPve(monster, new(PVESealedLand, End)
        {
            MaxHp = foe.MaxHp,
            Hp = foe.Hp,
            Tricks = foe.Tricks,
            Seconds = land.BattleSeconds,
        });

        void End(SideResult result)
        {
            long damage = foe.Hp - result.FoeHp;
            if (!result.Fled)
                Network?.RequestSealedLandDamage(land.Part, tower, number, damage, result.Damage, counted => Windows.Of<uiSealedLand>().ShowPrize(land, counted), Uncounted());
            Windows.Of<uiSealedLand>().ShowResultWnd(land, tower, damage, result);
        }
    }
}
