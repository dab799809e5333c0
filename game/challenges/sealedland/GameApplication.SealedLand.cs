using static Gloamhold.GamePvp._PVPType;

namespace Gloamhold;

// What the hero does in the sealed land.
public sealed partial class GameApplication
{
    internal const string AlreadyBeaten = "40090082";

    /// <summary>Requests the state of the sealed land, unless it is known. After the event one more request brings the prizes that the hero has not taken.</summary>
    public void CheckSealedLandInfo(Action? failed = null)
    {
        if (Data.GetCurEvent(eEventType.eEventSealedLand) is not null ? Data._sealedLand?.IsStale(GetServerTime()) != false
            : !Data._isSealedLandShut && Door.IsOpenTo(typeof(uiSealedLand)))
            Network?.RequestSealedLandInfo(failed: failed);
    }

    /// <summary>Stores the state of the sealed land from an answer.</summary>
    /// <param name="land">Null if the land is shut.</param>
    internal void StoreSealedLand(SealedLandInfo? land)
    {
        if (land?.IsOpen(GetServerTime()) == false)
            land = null; // the answer to a fight that ended after the event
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

    /// <summary>Gives all the hero's wool to an altar. It leaves his bag when the server has answered.</summary>
    /// <param name="altar">The index of the altar, from 0.</param>
    public void GiveWool(int altar)
    {
        if (GetPlayer()!.Lacks(Player.AltarWool, 1))
            return;
        long wool = GetPlayer()!.GetItemAmount(Player.AltarWool);
        AskSealedLand((network, done, failed) => network.RequestSealedLandAltar(altar, wool, GetServerTime(), done, failed), () => Windows.HintText("40000339"));
    }

    /// <summary>Opens a chest in the sealed land, and shows what was in it.</summary>
    /// <param name="row">1 for the hero's own wool, 2 for the wool of all heroes, 3 for a beaten guard.</param>
    public void OpenSealedChest(int row, int chest) => AskSealedLand((network, done, failed) => network.RequestSealedLandChest(row, chest, done, failed), () =>
    {
        if (Data._sealedLand is { } land)
            Windows.Of<uiGetTips>().ShowRewards(land.ChestsOf(row).All[chest].Items);
    });

    /// <summary>Sends a request. If no answer comes, tells the player.</summary>
    void AskSealedLand(Action<Network, Action, Action> ask, Action done)
    {
        if (Network is { } network)
            ask(network, done, Fail);
        else
            Fail();

        void Fail() => Windows.HintText("@sealedUnheard", bad: true);
    }

    /// <summary>Starts a fight against a guard or Grandmother Weather, after asking the server for the foe's current health.</summary>
    /// <param name="tower">The guard's tower, from 0. It does not matter for Grandmother Weather.</param>
    public void ChallengeSealedLand(int tower)
    {
        if (Network is not { } network || !CanFight())
            return;
        network.RequestSealedLandInfo(() =>
        {
            if (CanFight())
                StartSealedLandFight(Data._sealedLand!, tower);
        }, () => Windows.HintText(DidNotWork, bad: true), waits: true);

        bool CanFight() => IsAllowed(Data._sealedLand switch
        {
            null or { Part: 1 } => DidNotWork,
            { FightsLeft: 0 } => NoFightsLeft,
            var land when land.FoeAt(tower).Hp < 1 => AlreadyBeaten,
            _ => null,
        });
    }

    /// <summary>True if <paramref name="refusal"/> is null. If not, shows the player this reason.</summary>
    bool IsAllowed(string? refusal)
    {
        if (refusal is not null)
            Windows.HintText(refusal, bad: true);
        return refusal is null;
    }

    /// <summary>Starts the fight against a guard or Grandmother Weather, with the foe's health from <paramref name="land"/>.</summary>
    public void StartSealedLandFight(SealedLandInfo land, int tower)
    {
        var foe = land.FoeAt(tower);
        if (Data.GetMonsterData(foe.Id) is not { } monster)
        {
            Windows.HintText(DidNotWork, bad: true);
            return;
        }
        uint fightId = GetServerTime();
        GetGamePvp().StartPve(monster, new(PVESealedLand, End)
        {
            MaxHp = foe.MaxHp,
            Hp = foe.Hp,
            Tricks = foe.Tricks,
            TimeLimit = land.BattleSeconds,
        });

        void End(TownFightResult result)
        {
            long damage = foe.Hp - result.FoeHp;
            if (!result.Fled)
                Network?.RequestSealedLandDamage(land.Part, tower, fightId, damage, result.Damage, counted => ShowAtHome(() => Windows.Of<uiSealedLand>().ShowPrize(land, counted)), UndoUncounted());
            ShowAtHome(() => Windows.Of<uiSealedLand>().ShowResultWnd(land, tower, damage, result));
        }
    }
}
