namespace Gloamhold.Bench;

/// <summary>Whoever leads a hero: he casts what is ready, and drinks when it gets close.</summary>
public sealed class TypicalPlayer(Player hero, uint potion)
{
    const double Close = .3, Careful = .6; // shares of health at which he drinks: in a fight, and before the next one
    const float Thirst = 15; // seconds from potion to potion
    const int FightsAPool = 10; // a pool of mana comes by now and then: so much he spends on a plain foe

    readonly uint _level = hero.GetLevel();
    float _thirst;
    bool _landed;
    int _fights, _mana;

    public Player Hero => hero;

    public int Potions { get; private set; }

    /// <summary>His last foe lies there, or he does.</summary>
    public bool IsDone => hero.GetHp() == 0 || hero.GetAttackTarget() is null;

    /// <summary>His blows and skills.</summary>
    public int Hits { get; private set; }

    /// <summary>What he lost, as a share of his health.</summary>
    public double Hurt => -DataManager.Instance()._tarDamageList.Sum() / (double)hero.GetMaxHp();

    /// <summary>All is as good as new: as before a boss, or after a fall.</summary>
    public void Rest()
    {
        hero.ResetHp(0);
        hero.ResetMp(0);
        (_thirst, _fights) = (0, 0);
    }

    /// <param name="plain">The foe is none for whom he would spend himself.</param>
    public void Begin(bool plain)
    {
        (Hits, Potions) = (0, 0);
        if (hero.GetHp() == 0)
            Rest();
        if (++_fights % FightsAPool == 0)
            hero.ResetMp(0);
        _mana = plain ? hero.GetMaxMp() / FightsAPool : int.MaxValue;
        while (hero.GetHpRate() < Careful && Drink())
        {
        }
    }

    public void Step(float seconds)
    {
        _thirst -= seconds;
        Hits += hero._bOnAttackEffect && !_landed ? 1 : 0;
        _landed = hero._bOnAttackEffect;
        if (IsDone)
            return;
        if (hero.GetHpRate() < Close && _thirst <= 0 && Drink())
            _thirst = Thirst;
        if (hero.IsFighting() && hero._playerSkill.GetCommonCoolTime() == 0 && !hero.CannotFightingStatus() && Choose() is { } skill)
        {
            Hits++;
            _mana -= skill._data.GetConsumeMP((int)hero.GetLevel());
            hero._playerSkill.UseSkill(skill._id, hero.GetAttackTarget()!);
        }
    }

    /// <summary>What he learned in the last fight. He forgets it, for he shall stay as he is.</summary>
    public long TakeXp()
    {
        long xp = hero.GetExp();
        for (; hero._uLevel.data > _level; xp += hero.GetNeedExp())
            hero._uLevel.data--;
        hero._uExp.data = 0;
        hero.CalaculatePlayerAttr();
        return xp;
    }

    bool Drink()
    {
        var bag = hero.GetItemPackage();
        foreach (var item in bag.Items)
            item.Clear(); // what he found would soon fill it
        bag.CreateNewItem(potion, 1, out _);
        Potions++;
        return bag.UseItem(hero, potion);
    }

    Skill? Choose()
    {
        Skill? best = null;
        foreach (var skill in hero._playerSkill.Learned)
            if (!skill._data._bUnactiveSkill && (best is null || skill._data._uAIPriority > best._data._uAIPriority) && skill.CanCast()
                && skill._data.GetConsumeMP((int)hero.GetLevel()) <= _mana
                && (skill._data._fAIConditionLowHP == 0 || hero.GetHpRate() <= skill._data._fAIConditionLowHP)
                && hero._playerSkill.GetNewSkill(SkillData.GetGroundID(skill._id)) is null)
                best = skill;
        return best;
    }
}
