namespace Gloamhold;

// What the tables mean for the hero who plays.
public sealed partial class DataManager
{
    const uint StepMaterial = 201035, StarMaterial = 201034;

    /// <summary>The hero who plays, and whom the save keeps; none before the first one sets out.</summary>
    public Player? Hero
    {
        get => _userdata?.Hero;
        set => (_userdata ??= new()).Hero = value;
    }

    /// <summary>A price as the hero's advantages make it; the plain one while there is no hero.</summary>
    public uint PriceFor(uint price, eAddonEffectType reduced) => Hero?.GetRoleRight().Effect(price, reduced) ?? price;

    /// <summary>Whether he has what such an item gives, or the item itself. Only pets, portraits and frames are of no use twice.</summary>
    public bool HaveGetItem(uint uItemID)
    {
        if (!IsReplaceItem(uItemID) || Hero is not { } hero || GetItemData(uItemID) is not { } item)
            return false;
        return hero.GetItemPackage().GetItemOverlayAmount(uItemID, false) != 0
            || (item.isPetEgg() ? hero.HasPetType(item._effectData0) : hero.HaveGetHeaderFrame(item._effectData0));
    }

    /// <summary>Gives him pieces of a monster's card, if there is such a card.</summary>
    public void AddMonsterChip(uint uChipID, int uNum)
    {
        if (IsMonsterChip(uChipID))
            Hero?.AddMonsterChip(uChipID, uNum);
    }

    /// <summary>Gives him all portraits and frames.</summary>
    public void InitHaveGetHeader()
    {
        foreach (var board in _ListHeaderBoard)
            Hero?.AddHeaderFrame(board._uID);
    }

    /// <summary>What he has lost on the next step of his wings under the older rules.</summary>
    public uint GetRetrunArtisan() => Hero is { _uWingStars: WingData._WING_STAR_MAX_LEVEL_ } hero && hero._uWingLevel < GetGameConfig()._uWingMaxLv
        && GetWingData(hero._uWingLevel + 1, 1, 0) is { } next ? hero._uWingUpgradeStepLoseTimes * next._uOldCost : 0;

    /// <summary>What he has spent on the next star.</summary>
    public uint GetRetrunEye() => Hero?._uCurWingLevelCost.data ?? 0;

    /// <summary>Once, gives back what older rules took for his wings, and lets them grow to the end of their star. It waits until there is room for all of it.</summary>
    public void GetWingRetrun()
    {
        var (steps, stars) = (GetRetrunArtisan(), GetRetrunEye());
        if (Hero is not { _bReturnWing: false } hero || Places(StepMaterial, steps) + Places(StarMaterial, stars) > hero.GetItemPackage().GetEmptySlotAmount())
            return;
        hero._bReturnWing = true;
        if (hero._uWingLevel != 0)
            (hero._uWingStars, hero._uCornerLevel) = hero._uWingStars < WingData._WING_STAR_MAX_LEVEL_ ? (hero._uWingStars + 1, 0u) : (hero._uWingStars, 5u);
        hero._uCurWingLevelCost.data = 0;
        hero.Gain(StepMaterial, steps);
        hero.Gain(StarMaterial, stars);
        SaveUserData();

        int Places(uint item, uint count) => GetItemData(item)?.NeedSlots(count) ?? 0;
    }
}
