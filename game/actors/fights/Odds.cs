namespace Gloamhold;

/// <summary>Estimates how much health a fight costs a hero who uses his skills, but no potions.</summary>
public static class Odds
{
    /// <summary>Returns the share of the hero's current health that the fight costs; from 1 on, he would die.</summary>
    /// <param name="rested">True to assume full health and mana.</param>
    public static double EstimateCost(IRole hero, MonsterGroup foes, bool rested = false)
    {
        double seconds = 0, lost = 0, mana = hero.GetCastingSeconds(rested ? hero.GetMaxMp() : hero.GetMp());
        foreach (var foe in foes.Monsters)
        {
            double blows = hero.EstimateAttackDps(foe), all = blows + hero.EstimateSkillDps(foe);
            double casting = Math.Min(foe.GetMaxHp() / all, Math.Max(0, mana - seconds)); // when the mana is used up, only plain attacks are left
            seconds += casting + (foe.GetMaxHp() - casting * all) / blows; // the foes die one after the other, so the last one strikes longest
            lost += seconds * (foe.EstimateAttackDps(hero) + foe.EstimateSkillDps(hero));
        }
        if (foes.Monsters is [var first, ..])
            lost = Math.Max(0, lost - hero.EstimateSavedHealth(first, seconds, lost));
        return lost / Math.Max(1, rested ? hero.GetMaxHp() : hero.GetHp());
    }
}
