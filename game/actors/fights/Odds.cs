namespace Gloamhold;

/// <summary>What a fight will cost a hero who uses his skills. Potions are left to him.</summary>
public static class Odds
{
    /// <summary>The share of the health he has now that they take before the last of them falls; from 1 on it is all of it.</summary>
    /// <param name="rested">As if he had all his health and mana.</param>
    public static double Cost(IRole hero, MonsterGroup foes, bool rested = false)
    {
        double seconds = 0, lost = 0, mana = hero.CastsFor(rested ? hero.GetMaxMp() : hero.GetMp());
        foreach (var foe in foes.Monsters)
        {
            double blows = hero.BlowsAgainst(foe), all = blows + hero.SkillsAgainst(foe);
            double casting = Math.Min(foe.GetMaxHp() / all, Math.Max(0, mana - seconds)); // then his blows have to do
            seconds += casting + (foe.GetMaxHp() - casting * all) / blows; // one after the other, and the last one strikes longest
            lost += seconds * (foe.BlowsAgainst(hero) + foe.SkillsAgainst(hero));
        }
        if (foes.Monsters is [var first, ..])
            lost = Math.Max(0, lost - hero.SavedFrom(first, seconds, lost));
        return lost / Math.Max(1, rested ? hero.GetMaxHp() : hero.GetHp());
    }
}
