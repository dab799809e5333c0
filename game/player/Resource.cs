namespace Gloamhold;

/// <summary>Ids of all that is owned but takes no room. Rewards, prices and drops name them like things.</summary>
public static class Resource
{
    public const uint Gems = 1, Gold = 2, PetFood = 3, PetBalls = 4, Iron = 6, Copper = 7, Silver = 8, Exp = 9;
    public const uint Souls = 12, PetChips = 14, RaidTickets = 15, Energy = 16, Obsidian = 17, PvpTokens = 19, SlotTickets = 20;
    public const uint FirstDust = 21, Dusts = 20; // soul dust, one kind for each grade of gear
    public const uint SoulBeads = 43, SoulGems = 44, Vouchers = 45, RideCoins = 46, RideGems = 47, Activity = 48;
    public const uint ArtifactGems = 49, ArtifactLvGems = 50, FirstStarGem = 51, StarGems = 10;

    public static bool IsDust(uint id) => id is >= FirstDust and < FirstDust + Dusts;

    public static bool IsStarGem(uint id) => id is >= FirstStarGem and < FirstStarGem + StarGems;
}
