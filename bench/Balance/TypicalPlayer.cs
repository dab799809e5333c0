namespace Gloamhold.Bench;

/// <summary>A simulated player who leads a hero through fights. He casts the best skill that is ready, and drinks potions when the hero's health is low.</summary>
public sealed class TypicalPlayer(Player hero, uint potion)
{
    const double MinHealthInFight = .3, MinHealthBeforeFight = .6; // the hero drinks below these shares of his health
    const float PotionInterval = 15; // seconds
    const float LongCooldown = 15; // seconds of cool-down; slower skills are saved for strong foes
    const int FightsPerManaPool = 10;

    readonly uint _level = hero.GetLevel();
    float _potionDelay;
    int _fights;
    bool _areFoesWeak, _hasBlowLanded;

    public Player Hero => hero;

    /// <summary>True if the player knows the trick of a boss and reacts to it.</summary>
    public bool KnowsTricks { get; set; }

    /// <summary>True if the hero or his last foe has fallen.</summary>
    public bool IsDone => hero.GetHp() == 0 || hero.GetAttackTarget() is null;

    public int Potions { get; private set; }

    /// <summary>The number of the hero's blows and skills in this fight.</summary>
    public int Hits { get; private set; }

    /// <summary>The health that the hero has lost in this fight, as a share of his maximum.</summary>
    public double HealthLoss => GetHealthLoss(hero);

    public static double GetHealthLoss(Player hero) => -DataManager.Instance()._tarDamageList.Sum() / (double)hero.GetMaxHp();

    /// <summary>Restores the hero's full health and mana, and lets him drink the next potion at once.</summary>
    public void Restore()
    {
        hero.ResetHp(0);
        hero.ResetMp(0);
        _potionDelay = 0;
    }

    public void Begin(bool areFoesWeak)
    {
        (_areFoesWeak, Hits, Potions) = (areFoesWeak, 0, 0);
        if (hero.GetHp() == 0)
            Restore();
        if (++_fights % FightsPerManaPool == 0)
            hero.ResetMp(0); // 0 stands for the maximum
        while (hero.GetHpRate() < MinHealthBeforeFight)
            Drink();
    }

    public void Step(float seconds)
    {
        _potionDelay -= seconds;
        Hits += hero._bOnAttackEffect && !_hasBlowLanded ? 1 : 0;
        _hasBlowLanded = hero._bOnAttackEffect;
        if (IsDone || !hero.IsFighting())
            return;
        if (hero.GetHpRate() < MinHealthInFight && _potionDelay <= 0)
            Drink();
        if (Cast(hero, _areFoesWeak, KnowsTricks))
            Hits++;
    }

    /// <summary>Returns the experience from the last fight. Takes it back, and the loot too, so that the hero stays the same for the next fight.</summary>
    public long TakeXp()
    {
        long xp = hero.GetExp();
        for (; hero._uLevel.data > _level; xp += hero.GetNeedExp())
            hero._uLevel.data--;
        hero._uExp.data = 0;
        hero.CalaculatePlayerAttr();
        foreach (var item in hero.GetItemPackage().Items)
            item.Clear();
        return xp;
    }

    void Drink()
    {
        hero.GetItemPackage().CreateNewItem(potion, 1, out _);
        hero.GetItemPackage().UseItem(hero, potion);
        _potionDelay = PotionInterval;
        Potions++;
    }

    /// <summary>Lets a fighting hero cast the best skill that is ready. Returns false if there is none.</summary>
    /// <param name="isFoeWeak">True if the foe is too weak for the best skills.</param>
    public static bool Cast(Player hero, bool isFoeWeak, bool knowsTricks = false)
    {
        if (hero.GetAttackTarget() is not { } foe || hero._playerSkill.GetCommonCoolTime() > 0 || hero.CannotFightingStatus() || ChooseSkill(hero, isFoeWeak, knowsTricks ? foe as Monster : null) is not { } skill)
            return false;
        hero._playerSkill.UseSkill(skill._id, foe);
        return true;
    }

    /// <param name="trickFoe">The foe to whose trick the player reacts; null for none.</param>
    static Skill? ChooseSkill(Player hero, bool isFoeWeak, Monster? trickFoe)
    {
        Skill? best = null;
        var (learned, highestPriority) = (hero._playerSkill.Learned, 0L);
        for (int i = 0; i < learned.Count; i++)
            if (learned[i] is var skill && skill._data is { _bUnactiveSkill: false } data && skill.CanCast()
                && (trickFoe is null ? 0 : SkillTactics.RateSkill(hero, trickFoe, data)) is >= 0 and var rating
                && 1 + data._uAIPriority + (long)rating * uint.MaxValue is var priority && priority > highestPriority // an answer to a trick comes before all other skills
                && (rating > 0 || (isFoeWeak ? data is { _fAIConditionLowHP: 0, _fCoolTimeSecond: < LongCooldown } : data._fAIConditionLowHP == 0 || hero.GetHpRate() <= data._fAIConditionLowHP))
                && hero._playerSkill.GetNewSkill(data.GetSkillGroundID()) is null
                && !IsReplaced(hero, skill) && !IsOfAbsentPet(hero, data))
                (best, highestPriority) = (skill, priority);
        return best;
    }

    /// <summary>True for the skill of a pet that isn't with the hero. Only one of three pets accompanies him.</summary>
    static bool IsOfAbsentPet(Player hero, SkillData skill) => skill._bPetSkill && hero.GetCurrentFollowPet()?._data?._idSkill != skill._id;

    /// <summary>True if a skill can't be cast now. Some hits turn one skill into another, and the hero can cast only one of the two at a time.</summary>
    static bool IsReplaced(Player hero, Skill skill) => hero._RandomSkill is { } turning
        && (skill == turning ? turning.IsChangeToRandomSkill() : hero.IsRandomReplaceSkill(skill._data.GetSkillGroundID()) && !turning.IsChangeToRandomSkill());
}
