using System.Numerics;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>The layer on which the hero is: its blocks, what he has seen, and what happens where he goes. It works without a picture; views listen to its events.</summary>
public sealed partial class GameMap
{
    public const int Size = CommonDefine._mapMaxBlockRow;

    const int PagesPerBook = 60;

    static readonly (int X, int Y)[] _sideSteps = [(-1, 0), (0, -1), (1, 0), (0, 1)];

    readonly GameMapBlock?[] _blocks = new GameMapBlock?[Size * Size];
    readonly bool[] _seen = new bool[Size * Size];
    uint _bossId; // the gatekeeper, even after he is beaten

    /// <param name="earlierEntries">How often the hero has entered any layer before. This chooses the page of floor plans.</param>
    public GameMap(uint layer, int earlierEntries) : this(new MapLevelConfig(layer), earlierEntries)
    {
        foreach (var block in Blocks.ToArray())
            Fill(block);
        if (!Blocks.Any(static block => block.Kind == eBFTypeOpenHiddenArea))
            OpenHiddenArea();
        RevealAround(Start.X, Start.Y);
    }

    /// <summary>Raised when a block changes its function or its look.</summary>
    public event Action<GameMapBlock>? Changed;

    /// <summary>Raised when the hero sees a block for the first time, given by its x and y.</summary>
    public event Action<int, int>? Discovered;

    public MapLevelConfig Config { get; }

    public uint Layer => Config.Layer;

    /// <summary>The page of the layer's book of floor plans; 0 or less if the layer always looks the same.</summary>
    public int Page { get; }

    /// <summary>The block on which the hero arrives.</summary>
    public (int X, int Y) Start { get; private set; }

    public IEnumerable<GameMapBlock> Blocks => _blocks.OfType<GameMapBlock>();

    /// <summary>The currencies whose store was too full for a find on this layer, so that the player isn't told after each fight.</summary>
    internal HashSet<uint> ToldFullStores { get; } = [];

    static Dice Dice => GameApplication.Instance.GetRandom();

    /// <summary>The number of earlier entries with which a layer shows this page of its book.</summary>
    public static int GetEntriesForPage(uint layer, int page)
    {
        int visits = page - 1 - (new MapLevelConfig(layer).Book > 0 ? (int)layer : 0);
        return (visits % PagesPerBook + PagesPerBook) % PagesPerBook is not 0 and var some ? some : PagesPerBook;
    }

    /// <summary>Creates a layer from its floor plan, without monsters and treasures.</summary>
    GameMap(MapLevelConfig config, int earlierEntries)
    {
        (Config, _earlierEntries) = (config, earlierEntries);
        int ownPlan = Layer switch { 1 => 0, 2 or 3 => -(int)Layer, _ => (int)Layer }; // the plan made for this layer; layers 1 to 3 always show it
        Page = config.Book > 0 ? (earlierEntries + (int)Layer) % PagesPerBook + 1 : earlierEntries == 0 || Layer <= 3 ? ownPlan : earlierEntries % PagesPerBook + 1;
        Draw(LayerPlan.Load(config.Book, Page) ?? throw new InvalidDataException($"Layer {Layer} has no floor plan."));
        int round = earlierEntries / PagesPerBook; // after the last page, the first one comes again, and the hero arrives on another block
        Start = Blocks.Where(block => block.Kind == eBFTypeSpawnPoint || round > 0 && (int)block.Kind == (int)eBFTypeSpawnPointEXBegin + round - 1)
            .OrderByDescending(static block => block.Kind).Select(static block => (block.X, block.Y)).First();
    }

    void Draw(LayerPlan plan)
    {
        for (int x = 0; x < Size; x++)
            for (int y = 0; y < Size; y++)
                if (plan[x, y] is { IsEmpty: false } cell)
                {
                    var block = _blocks[x * Size + y] = new(x, y, cell);
                    block.IsOpen = cell.Open == eBlockOpenType.eBlockWalkEnable;
                }
        _planChecksum = GetPlanChecksum();
    }

    /// <summary>The block at a position; null for rock and empty space.</summary>
    public GameMapBlock? GetGameMapBlock(int x, int y) => (uint)x < Size && (uint)y < Size ? _blocks[x * Size + y] : null;

    public bool IsBlockOpen(int x, int y) => GetGameMapBlock(x, y)?.IsOpen == true;

    /// <summary>True if the hero has not seen the block yet.</summary>
    public bool IsBlockMask(int x, int y) => (uint)x >= Size || (uint)y >= Size || !_seen[x * Size + y];

    /// <summary>The middle of a block's floor in the world.</summary>
    public static Vector3 GetBlockPosition(int x, int y) => BlockLayer.BlockCentre(x, y);

    /// <summary>The neighbouring block whose monsters guard this one; null if there is none. Monsters that appear behind the hero guard nothing.</summary>
    public GameMapBlock? GetFuncMainBlock(int x, int y)
    {
        foreach (var (dx, dy) in _sideSteps)
            if (GetGameMapBlock(x + dx, y + dy) is { IsGuarded: true, Kind: not eBFTypeMonsterLeaveSpawn } guard)
                return guard;
        return null;
    }

    /// <summary>The neighbouring block whose monsters stop the hero on this one; null if there is none, or while he is invisible.</summary>
    public GameMapBlock? GetStoppingGuard(int x, int y) => GameApplication.Instance.GetPlayer()?._bInvisibleStatus == true ? null : GetFuncMainBlock(x, y);

    /// <summary>Draws what a block holds. If that is nothing, the block becomes floor.</summary>
    void Fill(GameMapBlock block)
    {
        switch (block.Kind)
        {
            case eBFTypeChest:
                block.Chest = Config.DrawChest(Dice);
                if (block.Chest is eChestType.eChestStatus or eChestType.eChestMonster)
                    Disguise(block);
                break;
            case eBFTypeSNSChest when Dice.Whole(0, 100) >= Config.FriendsChestShare:
                TurnIntoFloor(block);
                break;
            case eBFTypeSNSChest:
                block.Chest = eChestType.eChestSNS;
                break;
            case eBFTypeStatusFlag:
                block.Rune = Config.DrawRune(Dice);
                break;
            case eBFTypeSpeedTool:
                block.Rune = MapLevelConfig.DrawSpeed(Dice);
                break;
            case eBFTypeMagicPool when Dice.Whole(0, 100) >= Config.PoolShare:
            case eBFTypeEvent: // becomes floor; a meeting can be placed there later
            case eBFTypeMineMonster when Config.Mine == eMineType.eMineTypeMax || GameApplication.Instance.GetPlayer()?.HasMineLevel(Layer) == true:
                TurnIntoFloor(block);
                break;
            case eBFTypeMonsterDoor when _bossId != 0:
                block.Monster = _bossId;
                break;
            case var kind when GameMapBlock.IsMonster(kind):
                block.Monster = Config.DrawMonster(kind, Dice);
                if (kind == eBFTypeMonsterDoor)
                    _bossId = block.Monster;
                if (block.Monster == 0)
                    TurnIntoFloor(block);
                break;
        }
    }

    /// <summary>Makes a chest with a curse or a monster look like any other.</summary>
    void Disguise(GameMapBlock chest)
    {
        if (chest.Chest == eChestType.eChestStatus)
            chest.Rune = Config.Curse;
        else
            chest.Monster = Config.DrawMonster(eBFTypeMonsterRare, Dice);
        chest.Chest = (eChestType)Dice.Whole((int)eChestType.eChestNormal, (int)eChestType.eChestGold + 1);
    }

    /// <summary>Marks a block as used. Chests and the like stay in the way; everything else becomes floor.</summary>
    void Clear(GameMapBlock block)
    {
        if (GameMapBlock.StaysInWay(block.Kind))
            block.IsCleared = true;
        else
            TurnIntoFloor(block);
        Changed?.Invoke(block);
    }

    static void TurnIntoFloor(GameMapBlock block) => (block.Kind, block.Monster, block.IsCleared, block.IsOpen) = (eBFTypeNone, 0, true, true);

    /// <summary>Opens all cracked walls, and shows what is behind them.</summary>
    void OpenHiddenArea()
    {
        foreach (var block in Blocks.Where(static block => block.IsHidden || block.Kind == eBFTypeHiddenArea).ToArray())
        {
            if (block.Kind == eBFTypeHiddenArea)
                (block.Kind, block.IsCleared, block.IsOpen) = (eBFTypeNone, true, true);
            else
                block.IsOpen = block.Cell.Open == eBlockOpenType.eBlockWalkEnableHidden;
            block.IsHidden = false;
            Changed?.Invoke(block);
        }
    }
}
