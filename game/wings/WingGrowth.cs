namespace Gloamhold;

/// <summary>
/// How a hero's wings grow: he makes the first ones, feeds them until five corners shine, and steps up to the next star or tier.
/// Feeding succeeds by chance, and the more surely the more they have had; steps always work.
/// </summary>
public sealed class WingGrowth(Player hero)
{
    const int Certain = 9999;

    public enum Outcome
    {
        Nothing,
        Fed,
        Corner,
        Star,
        Tier,
    }

    /// <summary>He has come far enough to have wings.</summary>
    public bool Open => hero.GetMaxMapLev() >= WingData._WING_OPEN_MAPLEVEL_;

    /// <summary>What they become next, or null at the end of the last tier.</summary>
    public WingData? Next => hero._uWingLevel == 0 ? Data.GetWingData(1, 1, 0)
        : Data.GetNextStarData(hero._uWingLevel, hero._uWingStars, hero._uCornerLevel) is { } next && next._idLevel <= Data.GetGameConfig()._uWingMaxLv ? next : null;

    /// <summary>How many times they can still grow.</summary>
    public int Left => Data._arrWingData.Count(wing => wing._idLevel <= Data.GetGameConfig()._uWingMaxLv
        && (wing._idLevel, wing._uStarLevel, wing._uCornerLevel).CompareTo((hero._uWingLevel, hero._uWingStars, hero._uCornerLevel)) > 0);

    /// <summary>What the next try takes of <see cref="WingData._idUpgradeStarItem"/>.</summary>
    public uint Price => Next switch
    {
        null => 0,
        { _uCornerLevel: 0 } step => step._uComposeNeedCnt,
        var corner => corner._ListUpdateStar[0]._uStarCostCntPer,
    };

    /// <summary>What stands in for missing material, in gems.</summary>
    public long Gems => Next is { } next ? hero.GetMissingInGems((next._idUpgradeStarItem, Price)) : 0;

    static DataManager Data => DataManager.Instance();

    /// <summary>Tries it once, if he can pay for that.</summary>
    /// <param name="gems">So many he has agreed to give for what he lacks.</param>
    public Outcome Grow(long gems = 0)
    {
        uint price = Price;
        if (Next is not { } next || !Open || !hero.Pay([(next._idUpgradeStarItem, price)], nameof(WingGrowth), gems))
            return Outcome.Nothing;
        hero._nWingCost.data += (int)price;
        var outcome = next._uCornerLevel > 0 ? Feed(next, price) : next._idLevel > hero._uWingLevel ? Outcome.Tier : Outcome.Star;
        if (outcome != Outcome.Fed)
            Become(next);
        Data.SaveUserData();
        return outcome;
    }

    /// <summary>Wears the wings of a tier that he has reached.</summary>
    public void Wear(uint tier)
    {
        if (tier > hero._uWingLevel)
            return;
        hero._idWingView = tier;
        hero.ShowWing();
        Data.SaveUserData();
    }

    Outcome Feed(WingData next, uint price)
    {
        uint fed = hero._uCurWingLevelCost.data += price;
        var odds = next._ListUpdateStar[0];
        bool grows = fed >= odds._uStarNeedCnt || odds.GetCurSucRate(fed) * 10000 > GameApplication.Instance.GetRandom().Whole(0, Certain);
        return grows ? Outcome.Corner : Outcome.Fed;
    }

    void Become(WingData next)
    {
        bool first = hero._uWingLevel == 0, newest = hero._idWingView == hero._uWingLevel;
        if (next._idLevel > hero._uWingLevel && !first)
            hero.Boast("wingupgrade", ("lev", next._idLevel));
        (hero._uWingLevel, hero._uWingStars, hero._uCornerLevel) = (next._idLevel, next._uStarLevel, next._uCornerLevel);
        hero._uCurWingLevelCost.data = 0;
        hero._uWingUpgradeStepLoseTimes = 0;
        if (newest)
            Wear(next._idLevel); // an older look is his choice
        if (!first)
            hero.Did(Deed.RaisedWings);
        hero.CalaculatePlayerAttr();
    }
}
