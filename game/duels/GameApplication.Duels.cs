namespace Gloamhold;

// The way to the fights outside the dungeon, and home.
public sealed partial class GameApplication
{
    /// <summary>So many tickets of the arena are sold together.</summary>
    public const int TokensAtOnce = 5;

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
        hero.GetReward(Resource.PvpTokens, -1, nameof(Challenge));
        hero.Did(Deed.StartedDuel);
        return true;

        void End(SideResult result)
        {
            hero.Did(Deed.FinishedDuel);
            hero.AddPVPRecord(foe, result.Won);
            Network?.RequestPVPResult(foe, result.Won);
            Windows.Of<uiArena>().ShowResultWnd(result.Won);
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
        if (price > hero.GetGem())
        {
            Player.TellLack(Resource.Gems);
            return;
        }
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
                network.RequestTopBattleResult(foe, result.Won, (points, coins) => Windows.Of<uiTopBattle>().ShowResult(result.Won, foe._name, points, coins));
                Windows.Of<uiTopBattle>().OnFightResult(foe, result.Won);
            }
        }

        void Fail(Action failed)
        {
            Windows.ShowWaitingWnd(false);
            failed();
        }
    }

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
