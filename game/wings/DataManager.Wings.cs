namespace Gloamhold;

public sealed partial class DataManager
{
    public const uint ArtisanStone = 201035, GoldEye = 201034;

    public readonly KeyedList<(uint Step, uint Star, uint Corner), WingData> _arrWingData = new(static wing => (wing._idLevel, wing._uStarLevel, wing._uCornerLevel));

    /// <summary>Returns the wings at a point of their growth. 0 stars count as one.</summary>
    public WingData? GetWingData(uint idWing, uint uStarLevel, uint uCornLevel) => _arrWingData.Of((idWing, Math.Max(uStarLevel, 1), uCornLevel));

    /// <summary>Returns the next point of the wings' growth: five corners make a star, and five stars a tier.</summary>
    public WingData? GetNextStarData(uint idWing, uint uStarLevel, uint uCornLevel)
    {
        const uint Corners = 5;
        return uCornLevel < Corners ? GetWingData(idWing, uStarLevel, uCornLevel + 1)
            : uStarLevel < WingData._WING_STAR_MAX_LEVEL_ ? GetWingData(idWing, uStarLevel + 1, uCornLevel: 0)
            : GetWingData(idWing + 1, uStarLevel: 1, uCornLevel: 0);
    }

    /// <summary>Returns the Artisan Stones that the hero lost in failed tries for the next tier, under older rules.</summary>
    public uint GetRetrunArtisan() => Hero is { _uWingStars: WingData._WING_STAR_MAX_LEVEL_ } hero && hero._uWingLevel < GetGameConfig()._uWingMaxLv
        && GetWingData(hero._uWingLevel + 1, uStarLevel: 1, uCornLevel: 0) is { } next ? hero._uWingUpgradeStepLoseTimes * next._uOldCost : 0;

    /// <summary>Returns the Gold Eyes that the hero has spent on the next star.</summary>
    public uint GetRetrunEye() => Hero?._uCurWingLevelCost.data ?? 0;

    /// <summary>Refunds once what older rules took for the wings, and lets them grow to the end of their star.</summary>
    public void GetWingRetrun()
    {
        if (Hero is not { _bReturnWing: false } hero)
            return;
        hero._bReturnWing = true;
        if (hero._uWingLevel == 0)
            return;
        var (stones, eyes) = (GetRetrunArtisan(), GetRetrunEye());
        (hero._uWingStars, hero._uCornerLevel) = hero._uWingStars < WingData._WING_STAR_MAX_LEVEL_ ? (hero._uWingStars + 1, 0u) : (hero._uWingStars, 5u);
        hero._uCurWingLevelCost.data = 0;
        hero.CalaculatePlayerAttr();
        if (stones + eyes > 0)
            hero.SendMail(_eLocalMailID.OldWingRetrun, 1729, 1730, new(ArtisanStone, (int)stones), new(GoldEye, (int)eyes));
    }

    [Loads(21, "@wing", "LoadWingata failed!")]
    bool LoadWings() => WingData.Load(_arrWingData);
}
