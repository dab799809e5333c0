using System.Numerics;
using static Gloamhold.GamePvp._PVPType;

namespace Gloamhold;

// The fights against Mount Hiccup and his guards.
public sealed partial class GameApplication
{
    const float MountainScale = 1.5f; // makes the mountain too large for the picture, as a mountain should be
    const float MaxNumberHeight = 2;

    static readonly Vector3 _mountainOffset = new(0, 0, -1.5f);

    const string DidNotWork = "1582", NoFightsLeft = "1602";

    /// <summary>Starts a fight against Mount Hiccup, after asking the server for his current health.</summary>
    public void ChallengeMountain()
    {
        if (Network is not { } network || !CanFight())
            return;
        network.RequestMonsterAttackBossHp(() =>
        {
            if (CanFight())
                StartBossFight(Data._monsterAttack!);
        }, () => Windows.HintText(DidNotWork, bad: true));

        bool CanFight() => IsAllowed(Data._monsterAttack switch
        {
            null => DidNotWork,
            { CurBossHp: < 1 } => AlreadyBeaten,
            { FightsLeft: < 1 } => NoFightsLeft,
            _ => null,
        });
    }

    /// <summary>Starts a fight against one of the three guards, if he has not been beaten today.</summary>
    public void ChallengeGuard(int index)
    {
        if (Data._monsterAttack is not { } state || !state.IsGuardReady(index, GetServerTime()))
            return;
        uint begun = GetServerTime();
        if (Data.GetMonsterData(state.GuardOf(index, GetPlayer()!.GetMaxMapLev(), begun)) is not { } guard)
        {
            Windows.HintText(DidNotWork, bad: true);
            return;
        }
        GetGamePvp().StartPve(guard, new(PVEMonsterAttackNormal, result =>
        {
            if (result.Won)
            {
                uint before = state.GuardsBeatenAt[index];
                state.GuardsBeatenAt[index] = begun;
                Network?.RequestMonsterAttackKillNormal(index, guard._id, begun, () => ShowAtHome(() => Windows.Of<uiMonsterAttack>().ShowLoot([.. GetPlayer()!._dropItems])), UndoUncounted(() => state.GuardsBeatenAt[index] = before));
            }
            ShowAtHome(() => Windows.Of<uiMonsterAttack>().ShowGuardResult(guard, result.Won));
        }));
    }

    /// <summary>Starts the fight against Mount Hiccup, with his health from <paramref name="state"/>.</summary>
    public void StartBossFight(MonsterAttackInfo state)
    {
        if (Data.GetMonsterData(state.BossId) is not { } boss)
        {
            Windows.HintText(DidNotWork, bad: true);
            return;
        }
        uint begun = GetServerTime();
        int hiccupIndex = Array.IndexOf(boss._arrAISkillConditionType, eMonsterAIType.eMAIKillTarget);
        GetGamePvp().StartPve(boss, new(PVEMonsterAttackBoss, End)
        {
            MaxHp = state.MaxHp,
            Hp = state.CurBossHp,
            Tricks = state.Tricks,
            TimeLimit = hiccupIndex < 0 ? 0 : boss._arrAISkillConditionData[hiccupIndex],
            TimeUp = static () => { }, // nothing, because the boss then ends the fight with a skill of his own, the great hiccup
            Ready = PrepareFighters,
        });

        void End(TownFightResult result)
        {
            long damage = state.CurBossHp - result.FoeHp;
            if (!result.Fled)
                Network?.RequestMonsterAttackBossDamage(begun, damage, counted => ShowAtHome(() => Windows.Of<uiMonsterAttack>().ShowPrize(counted)), UndoUncounted());
            ShowAtHome(() => Windows.Of<uiMonsterAttack>().ShowBossResult(damage, result.Fled));
        }

        void PrepareFighters()
        {
            var hero = GetPlayer()!;
            GetGamePvp().AddTemporaryStatus(state.Buff, copies: 1);
            hero.CalaculatePlayerAttr();
            hero.ResetHp(0); // to the maximum, which the status may have changed
            hero.ResetMp(0);
            if (IsWatched && GetGamePvp().GetPVPTarget() is Monster { _objModel: { Parent: { } place } model } mountain)
            {
                (place.Scale, place.Position) = (place.Scale * MountainScale, place.Position + _mountainOffset);
                mountain.LimitNumberHeight(MaxNumberHeight);
                model.Add(new MountainHitEffects(mountain));
            }
        }
    }
}
