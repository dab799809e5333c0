/*
 * Runs a fight for a mine from request to result, and lets the hero give up his mine. The
 * network's reply calls Begin, which starts the fight and then takes a challenge. When the fight
 * ends, End sends the result, and GiveBack can return the challenge.
 */
namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Begins a fight for a mine, if the server allows it. The result then appears in the war's log.</summary>
    public void FightForMine(MineWar war, MinePlace mine)
    {
        if (Network is not { } network)
        {
            Refuse("1582");
            return;
        }
        network.RequestMineWarFight(war, mine, Begin, Refuse);

        void Begin(PlayerInfo? holder)
        {
            // Checked when the reply comes, as the count may have changed since the request.
            if (war.ChallengesLeft < 1)
                return;
            uint fight = GetServerTime();
            // End captures this variable, not its value, so it sees what is assigned after the
            // start.
            Action? giveBack = null;
            // Without a holder the guard monster fights; if its data is missing, nothing begins
            // and no challenge is used.
            bool begun = holder is null
                ? Data.GetMonsterData(war.GuardMonster) is { } monster && GetGamePvp().StartPve(monster, new(war.Rules.Hunt, End))
                : GetGamePvp().StartPvp(holder, new(war.Rules.Duel, End) { TimeLimit = MaxDuelSeconds });
            if (!begun)
            {
                Refuse("1582");
                return;
            }
            giveBack = war.UseChallenge();
            Data.SaveUserData();

            void End(TownFightResult result)
            {
                // If the answer comes before the hero is home, the waiting window must stay shut,
                // as nothing here would close it later.
                bool isAnswered = false;
                network.RequestMineWarFightResult(war, mine, fight, result.Won, Answer, UndoUncounted(GiveBack, "1585"), UndoUncounted(GiveBack));
                ShowAtHome(() =>
                {
                    if (!isAnswered)
                        Windows.ShowWaitingWnd(true); // only now, because its hourglass would cover the hero's dance
                    Windows.ShowDialog(war.Rules.Window);
                });

                void Answer()
                {
                    isAnswered = true;
                    Windows.ShowWaitingWnd(false);
                }

                void GiveBack()
                {
                    Answer();
                    giveBack?.Invoke();
                }
            }
        }
    }

    /// <summary>Gives up the mine that the hero holds. He gets all that was dug there.</summary>
    public void LeaveMine(MineWar war)
    {
        if (Network is not { } network || war.HeldMine is not { } own)
            return;
        // With a limit of 7200, a mine held since 1000 can be left from 8200 on.
        if (GetServerTime() < own.Since + war.Rules.RetreatLimit)
        {
            Windows.HintText(Texts.Format("1587", war.Rules.RetreatLimit / 3600), bad: true);
            return;
        }
        network.RequestMineWarRetreat(war, Refuse);
    }

    void Refuse(string why) => Windows.HintText(why, bad: true);
}
