using System.Numerics;

namespace Gloamhold;

// The way to the fights outside the dungeon, and home.
public sealed partial class GameApplication
{
    const float LongestDuel = 300;

    GamePvp? _pvp;

    public GamePvp GetGamePvp() => _pvp ??= new(this);

    /// <summary>Spends a ticket of the arena on a duel for somebody's place. False if he has none, or if that one can't be fought.</summary>
    public bool Challenge(PlayerInfo foe)
    {
        var hero = GetPlayer()!;
        if (hero.GetPVPToken() < 1 || RankLines.IsHero(foe) || !GetGamePvp().StartPvp(foe, new(GamePvp._PVPType.PVPRank, End)))
            return false;
        hero._uPVPCnt.data++;
        hero.Pay(Resource.PvpTokens, 1, nameof(Challenge));
        hero.Did(Deed.StartedDuel);
        return true;

        void End(SideResult result)
        {
            hero.Did(Deed.FinishedDuel);
            hero.AddPVPRecord(foe, result.Won);
            var record = hero._arrPVPRecord[0];
            Network?.RequestPVPResult(foe, result.Won, Uncounted(() =>
            {
                hero.AddPVPToken(1);
                hero._arrPVPRecord.Remove(record); // it tells of a place that the hero has not won
            }));
            Windows.Of<uiArena>().ShowResultWnd(result.Won);
        }
    }

    /// <summary>Asks the world for others whom he can challenge. That costs gems, unless he has paid and nobody has come yet.</summary>
    /// <param name="failed">Nobody came.</param>
    public void ChangeRivals(Action failed)
    {
        var hero = GetPlayer()!;
        if (Network is not { } network)
            failed();
        else if (hero.Pay(hero.PriceOfRivals, nameof(ChangeRivals)))
        {
            hero._uLastFlashPVPTargetListTime.data = 0;
            network.RequestPVPList(true, failed);
        }
    }

    /// <summary>Asks the world for a foe of his league, and leads the hero to him. The price is taken when they stand there.</summary>
    /// <param name="failed">Nobody came.</param>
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
        Windows.ShowWaitingWnd(true);
        network.RequestTopBattleFight(price, Begin, () => Fail(failed));

        void Begin(PlayerInfo foe, int gems)
        {
            Windows.ShowWaitingWnd(false);
            if (!GetGamePvp().StartPvp(foe, new(GamePvp._PVPType.PVPTopBattle, End) { Seconds = LongestDuel }))
            {
                failed();
                return;
            }
            network.CountTopBattleFight();
            hero.Pay(gems, nameof(ChallengeForSummit)); // a day may have begun since he agreed

            void End(SideResult result)
            {
                network.RequestTopBattleResult(foe, result.Won, (points, coins) => Windows.Of<uiTopBattle>().ShowResult(result.Won, foe._name, points, coins),
                    gems > 0 ? Uncounted(() => hero.GetReward(Resource.Gems, gems, nameof(ChallengeForSummit), GainKind.Promised), "@summitUnheard") : Uncounted(notice: "@sealedUnheard"));
                Windows.Of<uiTopBattle>().OnFightResult(foe, result.Won);
            }
        }

        void Fail(Action failed)
        {
            Windows.ShowWaitingWnd(false);
            failed();
        }
    }

    /// <summary>Buys so many of a ware for the coins that he has won on the summit. The world keeps them, and hands it over.</summary>
    /// <param name="failed">It hasn't answered.</param>
    public void BuyAtSummit(TopBattleShopData ware, int count, Action failed)
    {
        if (Data._topBattle is not { } state || ware.PriceOf(count) > state.Coins)
            Windows.HintText("40090162", bad: true);
        else if (!GetPlayer()!.Refuses(new CItemInfo(ware._itemID, ware._count * count)))
            Network?.RequestTopBattleBuy(ware, count, failed);
    }

    /// <summary>Returns what to do with a fight or a race that the server does not count or never hears of: the hero gets back what it cost, and the player is told.</summary>
    /// <param name="giveBack">Undoes what the fight has cost or changed.</param>
    Action Uncounted(Action? giveBack = null, string notice = "@mountainUnheard") => () =>
    {
        giveBack?.Invoke();
        Data.SaveUserData();
        Windows.Changed();
        Windows.HintText(notice, bad: true);
    };

    /// <summary>Whoever waited for the world hears why nothing comes of it.</summary>
    void Refuse(string why)
    {
        Windows.ShowWaitingWnd(false);
        Windows.HintText(why, bad: true);
    }

    /// <summary>The hero leaves the town for a fight. What he was reading is put away.</summary>
    internal void LeaveTown(FightMode mode)
    {
        Mode = mode;
        HideTown();
        Windows.PutAway();
    }

    /// <summary>Sends the hero to the dummy, if he may hit him already.</summary>
    public void Train()
    {
        var config = Data.GetGameConfig();
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchWooden))
            return;
        if (GetPlayer()!.GetMaxMapLev() < config._uPVEWoodenOpenLevel.data)
            Windows.HintText(Texts.Format("40090057", config._uPVEWoodenOpenLevel.data), bad: true);
        else if (Data.GetMonsterData(config._uPVEWoodenID) is { } dummy)
            GetGamePvp().StartPve(dummy, new(GamePvp._PVPType.PVEWooden, End) { Seconds = config._woodenTime, Leaving = Pause });

        void End(SideResult result)
        {
            if (!result.Fled) // who leaves has read it
                Windows.Of<uiWoodenRes>().ShowWoodenResultWnd(false, result.Damage, result.Seconds);
        }

        void Pause() => Windows.Of<uiWoodenRes>().ShowWoodenResultWnd(true, DamageTaken.Of(GetGamePvp().GetPVPTarget()!), GetGamePvp().Duel!.Passed);
    }

    /// <summary>They stand before each other.</summary>
    internal void ShowDuel(Duel duel)
    {
        Windows.ShowWnd(eUIGameWndType.eUIGameType);
        Sound.Listen(Vector3.Zero, CameraView.Fight.Yaw);
        Sound.Music.Play(duel.Foe is Monster ? "fight_boss" : "fight_pvp");
        Sound.Ambience.Play("arenacrowd");
    }

    /// <summary>The player wants to leave before the end.</summary>
    internal void AskToFlee(Duel duel) => Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsForback, duel.Flee);

    /// <summary>He is back, and as good as new.</summary>
    internal void ComeHome()
    {
        var hero = GetPlayer()!;
        Mode = FightMode.None;
        hero.CalaculatePlayerAttr();
        hero.Restore();
        Windows.PutAway();
        ShowTown();
    }
}
