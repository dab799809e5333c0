using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>One block of a layer: what it does when the hero comes to it, and what has become of it.</summary>
public sealed class GameMapBlock(int x, int y, PlanCell cell)
{
    public int X => x;

    public int Y => y;

    /// <summary>What the floor plan says of it.</summary>
    public PlanCell Cell => cell;

    /// <summary>What it does now; nothing once that is done for good.</summary>
    public eBlockFuncType Kind { get; internal set; } = cell.Kind;

    /// <summary>It has done what it does. A chest stays where it is, open.</summary>
    public bool IsCleared { get; internal set; }

    /// <summary>It belongs to a hidden area that nobody has opened yet.</summary>
    public bool IsHidden { get; internal set; } = cell.Open is eBlockOpenType.eBlockWalkDisableHidden or eBlockOpenType.eBlockWalkEnableHidden;

    /// <summary>One can stand on it.</summary>
    public bool IsOpen { get; internal set; }

    /// <summary>The leader of those who stand here, or sleep in the chest; 0 for nobody.</summary>
    public uint Monster { get; internal set; }

    /// <summary>What the chest seems to hold.</summary>
    public eChestType Chest { get; internal set; }

    /// <summary>The blessing that lies here, or the curse that waits in the chest.</summary>
    public uint Rune { get; internal set; }

    /// <summary>The chest holds nothing but trouble.</summary>
    public bool IsTrick => Kind == eBFTypeChest && Monster + Rune != 0;

    /// <summary>Somebody stands here and can be seen.</summary>
    public bool IsGuarded => Monster != 0 && IsMonster(Kind) && !IsHidden && (Kind != eBFTypeMonsterLeaveSpawn || !IsOpen);

    /// <summary>Whoever steps on it is somewhere else.</summary>
    public bool IsTransport => Kind is >= eBFTypeTransport0 and <= eBFTypeTransport9;

    /// <summary>High walls and closed things stop the eye; one sees over low ones.</summary>
    public bool StopsEye => IsHidden || cell.Build == 1 || Kind is eBFTypeLockDoor or eBFTypeHiddenArea;

    public static bool IsMonster(eBlockFuncType kind) => kind is >= eBFTypeMonsterNormal and <= eBFTypeMonsterLeaveSpawn or eBFTypeMineMonster;

    /// <summary>What stays in the way after it was used.</summary>
    public static bool StaysWall(eBlockFuncType kind) => kind is eBFTypeDropThing or eBFTypeChest or eBFTypeSNSChest or eBFTypeMagicPool;
}
