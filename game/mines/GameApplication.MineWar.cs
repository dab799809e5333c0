using System.Text.Json.Nodes;
using Gloamhold.Engine;
using static Gloamhold.GamePvp._PVPType;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold;

// The way to the places that heroes fight for, and what that brings.
public sealed partial class GameApplication
{
    /// <summary>Asks the world to let him fight for a place, and leads him there.</summary>
    public void FightForMine(MineWar.Mine mine)
    {
        if (Network is not { } network || Data._mineWar is not { } war)
        {
            Windows.HintText("1582", bad: true);
            return;
        }
        Windows.ShowWaitingWnd(true);
        network.RequestMineWarFight(mine, Begin, Refuse);

        void Refuse(string why)
        {
            Windows.ShowWaitingWnd(false);
            Windows.HintText(why, bad: true);
        }

        void Begin(PlayerInfo? holder)
        {
            Windows.ShowWaitingWnd(false);
            var hero = GetPlayer()!;
            if (hero._mineChallenge.data < 1)
                return;
            hero._mineChallenge.data--;
            Data.SaveUserData();
            uint fight = GetServerTime();
            bool begun = holder is null
                ? Data.GetMonsterData(war.Monster) is { } monster && GetGamePvp().StartPve(monster, new(PVEMineWar, End))
                : GetGamePvp().StartPvp(holder, new(PVPMineWar, End) { Seconds = LongestDuel });
            if (!begun)
                Windows.HintText("1582", bad: true);

            void End(SideResult result)
            {
                Windows.Show<uiMineWar>();
                Windows.ShowWaitingWnd(true);
                network.RequestMineWarFightResult(mine, fight, result.Won, Pay, GiveBack);
            }

            void Pay(JsonObject answer)
            {
                Windows.ShowWaitingWnd(false);
                Windows.Of<uiMineWar>().ShowResultWnd(answer["res"].As(0) == 1, answer["occupyRes"].As(0) == 1, hero.EndMineFight(mine, holder?._name, answer));
            }

            void GiveBack()
            {
                Windows.ShowWaitingWnd(false);
                hero._mineChallenge.data++;
                Data.SaveUserData();
                Windows.HintText("1585", bad: true);
            }
        }
    }

    /// <summary>He leaves the place that he holds, with all that it has brought.</summary>
    public void LeaveMine()
    {
        if (Data._mineWar?.Own is not { } own || GetServerTime() < own.Since + MineWar._retreatLimit)
        {
            TooEarly();
            return;
        }
        Windows.ShowWaitingWnd(true);
        Network?.RequestMineWarRetreat(Leave, Fail);

        void Leave(JsonObject answer)
        {
            Windows.ShowWaitingWnd(false);
            if (answer["reward"].As(-1L) < 0)
            {
                TooEarly();
                return;
            }
            var entry = new MineWarLog { _event = finish, minetype = (uint)own.Size, outputtype = answer["type"].As(0u), mineRemain = answer["reward"].As(0L), mineTake = answer["time"].As(0L) };
            var hero = GetPlayer()!;
            hero.AddLocalLog(entry);
            hero.WinFromMineWar(entry.outputtype, entry.mineRemain);
            Data.SaveUserData();
            Windows.Of<uiMineWar>().Tell(entry);
        }

        void Fail()
        {
            Windows.ShowWaitingWnd(false);
            Windows.HintText("1582", bad: true);
        }

        void TooEarly() => Windows.HintText(Texts.Format("1587", MineWar._retreatLimit / 3600), bad: true);
    }
}
