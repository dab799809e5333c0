namespace Gloamhold;

/// <summary>The ids of currencies and the like, which need no room in the bag. Rewards, prices and drops use them like item ids.</summary>
public static class Resource
{
    public const uint Gems = 1, Gold = 2, PetFood = 3, PetBalls = 4, Iron = 6, Copper = 7, Silver = 8, Exp = 9;
    public const uint Souls = 12, PetChips = 14, RaidTickets = 15, Energy = 16, Obsidian = 17, PvpTokens = 19, SlotTickets = 20;
    const uint LastGradeWithoutDust = 8, GradeToDustId = FirstDust - LastGradeWithoutDust - 1;
    public const uint FirstDust = 21, DustKinds = 20; // soul dust, one kind for each grade of gear
    public const uint SoulBeads = 43, SoulGems = 44, Vouchers = 45, RideCoins = 46, RideGems = 47, Activity = 48;
    public const uint ArtifactGems = 49, ArtifactLvGems = 50, FirstStarGem = 51, StarGemKinds = 10;

    /// <summary>Returns the id of the dust that gear of a grade leaves; 0 if it leaves none.</summary>
    public static uint DustOf(uint grade) => grade > LastGradeWithoutDust ? grade + GradeToDustId : 0;

    /// <summary>Returns the grade of the gear that leaves this dust.</summary>
    public static uint GradeOf(uint dust) => dust - GradeToDustId;

    public static bool IsDust(uint id) => id is >= FirstDust and < FirstDust + DustKinds;
}
