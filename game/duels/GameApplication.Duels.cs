using System.Numerics;

namespace Gloamhold;

// Fights outside the dungeon: the way there, and home again.
public sealed partial class GameApplication
{
    const float MaxDuelSeconds = 300;

    GamePvp? _pvp;

    public GamePvp GetGamePvp() => _pvp ??= new(this);

    /// <inheritdoc cref="GamePvp.ShowAtHome"/>
    internal void ShowAtHome(Action show) => GetGamePvp().ShowAtHome(show);

    /// <summary>Spends an arena ticket on a duel for a rival's place. Returns false if the hero has no ticket, or can't fight this rival.</summary>
    public bool Challenge(PlayerInfo foe)
    {
        var hero = GetPlayer()!;
        if (hero.GetPVPToken() < 1 || RankLines.IsHero(foe) || !GetGamePvp().StartPvp(foe, new(GamePvp._PVPType.PVPRank, End)))
            return false;
        hero._uPVPCnt.data++;
        hero.Pay(Resource.PvpTokens, 1, nameof(Challenge));
        hero.Did(Deed.StartedDuel);
        return true;

        void End(TownFightResult result)
        {
            hero.Did(Deed.FinishedDuel);
            uint rank = hero.GetPVPRank();
            hero.AddPVPRecord(foe, result.Won);
            var record = hero._arrPVPRecord[0];
            Data._beatenRival = result.Won ? foe : null;
            Data.SaveCacheData();
            Network?.RequestPVPResult(foe, result.Won, UndoUncounted(() =>
            {
                Data._beatenRival = null;
                hero.AddPVPToken(1);
                hero._arrPVPRecord.Remove(record); // the list must not contain a duel that doesn't count
            }));
            ShowAtHome(() => Windows.Of<uiArena>().ShowResultWnd(result.Won, rank));
        }
    }

    /// <summary>Requests new opponents for the arena. That costs gems, unless the hero has already paid and no answer has come.</summary>
    /// <param name="failed">Called if no answer comes.</param>
    public void ChangeRivals(Action failed)
    {
        var hero = GetPlayer()!;
        if (Network is not { } network)
            failed();
        else if (hero.Pay(hero.NewOpponentsPrice, nameof(ChangeRivals)))
        {
            hero._uLastFlashPVPTargetListTime.data = 0;
            network.RequestPVPList(bAuto: true, failed, waits: true);
        }
    }

    /// <summary>Requests an opponent of the hero's league, and begins the duel. The price is paid once it has begun.</summary>
    /// <param name="failed">Called if there is no opponent.</param>
    public void ChallengeForSummit(Action failed)
    {
        var hero = GetPlayer()!;
        if (Data._topBattle is not { Price: var price } || Network is not { } network)
        {
            failed();
            return;
        }
        if (hero.Lacks(Resource.Gems, price))
            return;
        network.RequestTopBattleFight(price, Begin, failed);

        void Begin(PlayerInfo foe, int gems)
        {
            if (!GetGamePvp().StartPvp(foe, new(GamePvp._PVPType.PVPTopBattle, End) { TimeLimit = MaxDuelSeconds }))
            {
                failed();
                return;
            }
            network.CountTopBattleFight();
            hero.Pay(gems, nameof(ChallengeForSummit)); // the server's price: on a new day the duel may be free

            void End(TownFightResult result)
            {
                var uncounted = gems > 0 ? UndoUncounted(() => hero.GetReward(Resource.Gems, gems, nameof(ChallengeForSummit), GainKind.Promised), "@summitUnheard") : UndoUncounted(notice: "@sealedUnheard");
                network.RequestTopBattleResult(foe, result.Won, (points, coins) => ShowAtHome(() => Windows.Of<uiTopBattle>().ShowPay(result.Won, foe._name, points, coins)), uncounted);
                ShowAtHome(() => Windows.Of<uiTopBattle>().OnFightResult(foe, result.Won));
            }
        }
    }

    /// <summary>Buys an offer for coins won in summit duels. The server takes the coins and sends the items.</summary>
    /// <param name="failed">Called if nothing was sold.</param>
    public void BuyAtSummit(TopBattleShopData ware, int count, Action failed)
    {
        if (Data._topBattle is not { } state || ware.PriceOf(count) > state.Coins)
            Windows.HintText("40090162", bad: true);
        else if (!GetPlayer()!.Refuses(new CItemInfo(ware._itemID, ware._count * count)))
            Network?.RequestTopBattleBuy(ware, count, () => Network.RequestTopBattle(failed, CompareCoins)); // without an answer, the coins tell whether it was sold

        void CompareCoins()
        {
            if (Data._topBattle?.Coins < state.Coins)
                Rewarded?.Invoke(ware._itemID, ware._count * count);
            else
                failed();
        }
    }

    /// <summary>Returns a callback for a fight or a race that the server doesn't count or never hears of. It gives the hero back what he has paid, and tells the player.</summary>
    /// <param name="giveBack">Undoes what the fight has cost or changed.</param>
    Action UndoUncounted(Action? giveBack = null, string notice = "@mountainUnheard") => () =>
    {
        giveBack?.Invoke();
        Data.SaveUserData();
        Windows.Changed();
        ShowAtHome(() => Windows.HintText(notice, bad: true));
    };

    internal void LeaveTown(FightMode mode)
    {
        Mode = mode;
        HideTown();
        Windows.CloseDialogs();
    }

    /// <summary>Begins a fight against the training dummy, if the hero has been deep enough.</summary>
    public void Train()
    {
        var config = Data.GetGameConfig();
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchWooden))
            return;
        if (GetPlayer()!.GetMaxMapLev() < config._uPVEWoodenOpenLevel.data)
            Windows.HintText(Texts.Format("40090057", config._uPVEWoodenOpenLevel.data), bad: true);
        else if (Data.GetMonsterData(config._uPVEWoodenID) is { } dummy)
            GetGamePvp().StartPve(dummy, new(GamePvp._PVPType.PVEWooden, End) { TimeLimit = config._woodenTime, LeaveRequested = Pause });

        void End(TownFightResult result)
        {
            if (!result.Fled) // a player who gives up has already seen the result
                ShowAtHome(() => Windows.Of<uiWoodenRes>().ShowWoodenResultWnd(isForback: false, result.Damage, result.Seconds));
        }

        void Pause() => Windows.Of<uiWoodenRes>().ShowWoodenResultWnd(isForback: true, DamageTaken.Of(GetGamePvp().GetPVPTarget()!), GetGamePvp().Duel!.SecondsPassed);
    }

    /// <summary>Shows a duel that is about to begin.</summary>
    internal void ShowDuel(Duel duel)
    {
        Windows.ShowWnd(eUIGameWndType.eUIGameType);
        Sound.Listen(Vector3.Zero, CameraView.Fight.Yaw);
        Sound.Music.Play(duel.Foe is Monster ? "fight_boss" : "fight_pvp");
        Sound.Ambience.Play("arenacrowd");
    }

    /// <summary>Asks the player whether he really wants to leave a fight.</summary>
    internal void AskToFlee(Duel duel) => Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsForback, duel.Flee);

    internal void ComeHome()
    {
        var hero = GetPlayer()!;
        Mode = FightMode.None;
        hero.CalaculatePlayerAttr();
        hero.RestoreHealthAndMana();
        Windows.CloseDialogs();
        ShowTown();
    }
}
