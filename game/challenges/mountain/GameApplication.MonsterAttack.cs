using System.Numerics;
using static Gloamhold.GamePvp._PVPType;

namespace Gloamhold;

// The fights against Mount Hiccup and his guards.
public sealed partial class GameApplication
{
    const float Looming = 1.5f; // makes the mountain too large for the picture, as a mountain should be
    const float Brow = 2;

    static readonly Vector3 _behind = new(0, 0, -1.5f);

    const string NobodyThere = "1582", NoFightsLeft = "1602";

    /// <summary>Starts a fight against Mount Hiccup, after asking the server for the health that all heroes have left him.</summary>
    public void ChallengeMountain()
    {
        if (Network is not { } network || !CanFight())
            return;
        Windows.ShowWaitingWnd(true);
        network.RequestMonsterAttackBossHp(Begin, () => Refuse(NobodyThere));

        void Begin()
        {
            Windows.ShowWaitingWnd(false);
            if (CanFight())
                Face(Data._monsterAttack!);
        }

        bool CanFight() => MayGo(Data._monsterAttack switch
        {
            null => NobodyThere,
            { CurBossHp: < 1 } => AlreadyBeaten,
            { Challenges: < 1 } => NoFightsLeft,
            _ => null,
        });
    }

    /// <summary>Starts a fight against one of the three guards, if he has not been beaten today.</summary>
    public void ChallengeGuard(int index)
    {
        if (Data._monsterAttack is not { } state || !state.IsUp(index, GetServerTime()))
            return;
        uint begun = GetServerTime();
        if (Data.GetMonsterData(state.GuardOf(index, GetPlayer()!.GetMaxMapLev(), begun)) is not { } guard)
        {
            Windows.HintText(NobodyThere, bad: true);
            return;
        }
        GetGamePvp().StartPve(guard, new(PVEMonsterAttackNormal, result =>
        {
            if (result.Won)
            {
                uint before = state.Beaten[index];
                state.Beaten[index] = begun;
                Network?.RequestMonsterAttackKillNormal(index, guard._id, begun, () => Windows.Of<uiMonsterAttack>().ShowLoot([.. GetPlayer()!._dropItems]), Uncounted(() => state.Beaten[index] = before));
            }
            Windows.Of<uiMonsterAttack>().ShowGuardResult(guard, result.Won);
        }));
    }

    /// <summary>Starts the fight against Mount Hiccup, with the health that <paramref name="state"/> tells.</summary>
    public void Face(MonsterAttackInfo state)
    {
        if (Data.GetMonsterData(state.BossId) is not { } boss)
        {
            Windows.HintText(NobodyThere, bad: true);
            return;
        }
        uint begun = GetServerTime();
        int hiccup = Array.IndexOf(boss._arrAISkillConditionType, eMonsterAIType.eMAIKillTarget);
        GetGamePvp().StartPve(boss, new(PVEMonsterAttackBoss, End)
        {
            MaxHp = state.MaxHp,
            Hp = state.CurBossHp,
            Tricks = state.Tricks,
            Seconds = hiccup < 0 ? 0 : boss._arrAISkillConditionData[hiccup],
            TimeUp = static () => { }, // nothing: the mountain's great hiccup ends the fight
            Ready = Help,
        });

        void End(SideResult result)
        {
            long damage = state.CurBossHp - result.FoeHp;
            if (!result.Fled)
                Network?.RequestMonsterAttackBossDamage(begun, damage, counted => Windows.Of<uiMonsterAttack>().ShowPrize(counted), Uncounted());
            Windows.Of<uiMonsterAttack>().ShowBossResult(damage, result.Fled);
        }

        void Help()
        {
            var hero = GetPlayer()!;
            GetGamePvp().Lay(state.Buff, 1);
            hero.CalaculatePlayerAttr();
            hero.ResetHp(0);
            hero.ResetMp(0);
            if (IsWatched && GetGamePvp().GetPVPTarget() is Monster { _objModel: { Parent: { } place } model } mountain)
            {
                (place.Scale, place.Position) = (place.Scale * Looming, place.Position + _behind);
                mountain.LowerNumbers(Brow);
                model.Add(new MountainAnswers(mountain));
            }
        }
    }
}
