using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>A block of a layer: what it does when the hero comes to it, and its current state.</summary>
public sealed class GameMapBlock(int x, int y, PlanCell cell)
{
    public int X => x;

    public int Y => y;

    public PlanCell Cell => cell;

    /// <summary>The block's current function; none once it has become floor.</summary>
    public eBlockFuncType Kind { get; internal set; } = cell.Kind;

    /// <summary>True if the block has been used. An opened chest stays in place.</summary>
    public bool IsCleared { get; internal set; }

    /// <summary>True if the block belongs to a hidden area that is still closed.</summary>
    public bool IsHidden { get; internal set; } = cell.Open is eBlockOpenType.eBlockWalkDisableHidden or eBlockOpenType.eBlockWalkEnableHidden;

    /// <summary>True if the hero can stand on the block.</summary>
    public bool IsOpen { get; internal set; }

    /// <summary>The id of the leading monster on the block or in its chest; 0 for none.</summary>
    public uint Monster { get; internal set; }

    /// <summary>The kind of chest, as it looks from outside.</summary>
    public eChestType Chest { get; internal set; }

    /// <summary>The status that the block's rune or cursed chest gives; 0 for none.</summary>
    public uint Rune { get; internal set; }

    /// <summary>True if the chest holds only a curse or a monster.</summary>
    public bool IsTrappedChest => Kind == eBFTypeChest && Monster + Rune != 0;

    /// <summary>True if a visible monster stands here.</summary>
    public bool IsGuarded => Monster != 0 && IsMonster(Kind) && !IsHidden && (Kind != eBFTypeMonsterLeaveSpawn || !IsOpen);

    /// <summary>True if the block moves the hero to another one.</summary>
    public bool IsTransport => Kind is >= eBFTypeTransport0 and <= eBFTypeTransport9;

    /// <summary>True if the hero can't see past the block: a high wall, a closed door or a hidden area. He sees over low walls.</summary>
    public bool BlocksSight => IsHidden || cell.Build == 1 || Kind is eBFTypeLockDoor or eBFTypeHiddenArea;

    public static bool IsMonster(eBlockFuncType kind) => kind is >= eBFTypeMonsterNormal and <= eBFTypeMonsterLeaveSpawn or eBFTypeMineMonster;

    /// <summary>True if blocks of this kind stay in the way after use.</summary>
    public static bool StaysInWay(eBlockFuncType kind) => kind is eBFTypeDropThing or eBFTypeChest or eBFTypeSNSChest or eBFTypeMagicPool;
}
