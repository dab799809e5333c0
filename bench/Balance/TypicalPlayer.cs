namespace Gloamhold.Bench;

/// <summary>Whoever leads a hero: he casts what is ready, and drinks when it gets close.</summary>
public sealed class TypicalPlayer(Player hero, uint potion)
{
    const double Close = .3, Careful = .6; // shares of health at which he drinks: in a fight, and before the next one
    const float Thirst = 15; // seconds from one potion to the next
    const float Patience = 15; // of cool-down: skills that take longer he saves for those who are worth them
    const int FightsAPool = 10; // a pool of mana comes by now and then

    readonly uint _level = hero.GetLevel();
    float _thirst;
    int _fights;
    bool _plain, _landed;

    public Player Hero => hero;

    /// <summary>He has read his foe's trick, and acts on it.</summary>
    public bool Heeds { get; set; }

    /// <summary>His last foe lies there, or he does.</summary>
    public bool IsDone => hero.GetHp() == 0 || hero.GetAttackTarget() is null;

    public int Potions { get; private set; }

    /// <summary>His blows and skills.</summary>
    public int Hits { get; private set; }

    /// <summary>What he lost, as a share of his health.</summary>
    public double Hurt => HurtOf(hero);

    /// <summary>What a hero has lost in his last fight, as a share of his health.</summary>
    public static double HurtOf(Player hero) => -DataManager.Instance()._tarDamageList.Sum() / (double)hero.GetMaxHp();

    /// <summary>All is as good as new: as before a boss, or after a fall.</summary>
    public void Rest()
    {
        hero.ResetHp(0);
        hero.ResetMp(0);
        _thirst = 0;
    }

    /// <param name="plain">None of the foes is worth his best skills.</param>
    public void Begin(bool plain)
    {
        (_plain, Hits, Potions) = (plain, 0, 0);
        if (hero.GetHp() == 0)
            Rest();
        if (++_fights % FightsAPool == 0)
            hero.ResetMp(0);
        while (hero.GetHpRate() < Careful)
            Drink();
    }

    /// <summary>Plays for so long.</summary>
    public void Step(float seconds)
    {
        _thirst -= seconds;
        Hits += hero._bOnAttackEffect && !_landed ? 1 : 0;
        _landed = hero._bOnAttackEffect;
        if (IsDone || !hero.IsFighting())
            return;
        if (hero.GetHpRate() < Close && _thirst <= 0)
            Drink();
        if (Cast(hero, _plain, Heeds))
            Hits++;
    }

    /// <summary>What he learned in the last fight. He forgets it and drops what he found, for he shall stay as he is.</summary>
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
        _thirst = Thirst;
        Potions++;
    }

    /// <summary>Lets a hero who fights cast the best skill that is ready, if there is one.</summary>
    /// <param name="plain">His foe isn't worth the best ones.</param>
    /// <param name="heeds">He minds his foe's trick.</param>
    public static bool Cast(Player hero, bool plain, bool heeds = false)
    {
        if (hero.GetAttackTarget() is not { } foe || hero._playerSkill.GetCommonCoolTime() > 0 || hero.CannotFightingStatus() || Choose(hero, plain, heeds ? foe as Monster : null) is not { } skill)
            return false;
        hero._playerSkill.UseSkill(skill._id, foe);
        return true;
    }

    /// <param name="minded">A foe whose trick he minds.</param>
    static Skill? Choose(Player hero, bool plain, Monster? minded)
    {
        Skill? best = null;
        var (learned, most) = (hero._playerSkill.Learned, 0L);
        for (int i = 0; i < learned.Count; i++)
            if (learned[i] is var skill && skill._data is { _bUnactiveSkill: false } data && skill.CanCast()
                && (minded is null ? 0 : Wits.Weigh(hero, minded, data)) is >= 0 and var need
                && 1 + data._uAIPriority + (long)need * uint.MaxValue is var worth && worth > most
                && (need > 0 || (plain ? data is { _fAIConditionLowHP: 0, _fCoolTimeSecond: < Patience } : data._fAIConditionLowHP == 0 || hero.GetHpRate() <= data._fAIConditionLowHP))
                && hero._playerSkill.GetNewSkill(data.GetSkillGroundID()) is null
                && !IsAway(hero, skill) && !IsLeftAtHome(hero, data))
                (best, most) = (skill, worth);
        return best;
    }

    /// <summary>Of three pets one is along, and only its skill can be tapped.</summary>
    static bool IsLeftAtHome(Player hero, SkillData skill) => skill._bPetSkill && hero.GetCurrentFollowPet()?._data?._idSkill != skill._id;

    /// <summary>Hits turn a skill into another one. Only one of the two is there.</summary>
    static bool IsAway(Player hero, Skill skill) => hero._RandomSkill is { } turning
        && (skill == turning ? turning.IsChangeToRandomSkill() : hero.IsRandomReplaceSkill(skill._data.GetSkillGroundID()) && !turning.IsChangeToRandomSkill());
}
