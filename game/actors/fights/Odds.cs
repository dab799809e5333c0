namespace Gloamhold;

/// <summary>What a fight will cost a hero, by plain blows alone: his skills and potions are his luck.</summary>
public static class Odds
{
    /// <summary>The share of the health he has now that they take before the last of them falls; from 1 on it is all of it.</summary>
    public static double Cost(IRole hero, MonsterGroup foes)
    {
        double seconds = 0, lost = 0;
        foreach (var foe in foes.Monsters)
        {
            seconds += foe.GetMaxHp() / hero.StrengthAgainst(foe); // one after the other, and the last one strikes longest
            lost += seconds * foe.StrengthAgainst(hero);
        }
        return lost / Math.Max(1, hero.GetHp());
    }
}
