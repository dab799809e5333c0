namespace Gloamhold;

/// <summary>
/// The growth of a hero's wings. Feeding adds a corner by chance; the chance rises with the material spent.
/// After five corners the wings get their next star, and after five stars their next tier. Both always succeed.
/// </summary>
public sealed class WingGrowth(Player hero)
{
    const int RollLimit = 9999;

    public enum Outcome
    {
        Nothing,
        Fed,
        Corner,
        Star,
        Tier,
    }

    /// <summary>True if the hero has been deep enough to have wings.</summary>
    public bool IsUnlocked => hero.GetMaxMapLev() >= WingData._WING_OPEN_MAPLEVEL_;

    /// <summary>The next point of growth; null at the end of the last tier.</summary>
    public WingData? Next => hero._uWingLevel == 0 ? Data.GetWingData(idWing: 1, uStarLevel: 1, uCornLevel: 0)
        : Data.GetNextStarData(hero._uWingLevel, hero._uWingStars, hero._uCornerLevel) is { } next && next._idLevel <= Data.GetGameConfig()._uWingMaxLv ? next : null;

    /// <summary>The number of points of growth that are still to come.</summary>
    public int StepsLeft => Data._arrWingData.Count(wing => wing._idLevel <= Data.GetGameConfig()._uWingMaxLv
        && (wing._idLevel, wing._uStarLevel, wing._uCornerLevel).CompareTo((hero._uWingLevel, hero._uWingStars, hero._uCornerLevel)) > 0);

    /// <summary>The amount of <see cref="WingData._idUpgradeStarItem"/> that the next try costs.</summary>
    public uint Price => Next switch
    {
        null => 0,
        { _uCornerLevel: 0 } step => step._uComposeNeedCnt,
        var corner => corner._ListUpdateStar[0]._uStarCostCntPer,
    };

    /// <summary>The gems that replace the missing material for the next try.</summary>
    public long GemsForMissing => Next is { } next ? hero.GetMissingInGems((next._idUpgradeStarItem, Price)) : 0;

    static DataManager Data => DataManager.Instance();

    /// <summary>Makes one try, if the hero can pay for it.</summary>
    /// <param name="gems">The most gems that the player has agreed to pay for missing material.</param>
    public Outcome Grow(long gems = 0)
    {
        uint price = Price;
        if (Next is not { } next || !IsUnlocked || !hero.Pay([(next._idUpgradeStarItem, price)], nameof(WingGrowth), gems))
            return Outcome.Nothing;
        hero._nWingCost.data += (int)price;
        var outcome = next._uCornerLevel > 0 ? Feed(next, price) : next._idLevel > hero._uWingLevel ? Outcome.Tier : Outcome.Star;
        if (outcome != Outcome.Fed)
            ApplyGrowth(next);
        Data.SaveUserData();
        return outcome;
    }

    /// <summary>Shows the wings of a tier that the hero has reached.</summary>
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
        bool grows = fed >= odds._uStarNeedCnt || odds.GetCurSucRate(fed) * 10000 > GameApplication.Instance.GetRandom().Whole(0, RollLimit);
        return grows ? Outcome.Corner : Outcome.Fed;
    }

    void ApplyGrowth(WingData next)
    {
        bool first = hero._uWingLevel == 0, showsNewest = hero._idWingView == hero._uWingLevel;
        if (next._idLevel > hero._uWingLevel && !first)
            hero.AnnounceFeat("wingupgrade", ("lev", next._idLevel));
        (hero._uWingLevel, hero._uWingStars, hero._uCornerLevel) = (next._idLevel, next._uStarLevel, next._uCornerLevel);
        hero._uCurWingLevelCost.data = 0;
        hero._uWingUpgradeStepLoseTimes = 0;
        if (showsNewest)
            Wear(next._idLevel); // if the player has chosen the look of an older tier, it stays
        if (!first)
            hero.Did(Deed.RaisedWings);
        hero.CalaculatePlayerAttr();
    }
}
