using System.Collections;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

// The layer in the save: the hero finds the same monsters, chests and dark places again.
public sealed partial class GameMap
{
    /// <summary>The JSON text that marks each block as seen or still dark.</summary>
    static readonly (string Seen, string Dark)[] _masks = [.. Enumerable.Range(0, Size * Size).Select(static i => ($"\"{GetMaskKey(i)}\":0,", $"\"{GetMaskKey(i)}\":1,"))];

    readonly int _earlierEntries;
    uint _planChecksum;

    /// <param name="at">The block on which the hero stands.</param>
    public string Pack((int X, int Y) at)
    {
        var place = GetBlockPosition(at.X, at.Y);
        var used = Blocks.Where(static block => block.IsCleared).ToArray();
        var first = new JsonObject { ["_idMapLevel"] = Race?.Level._id ?? Layer, ["_idMapScene"] = Race?.Level._uMapPath ?? Page };
        PackRace(first);
        (first["posx"], first["posy"], first["posz"]) = (place.X, place.Y, place.Z);
        string masks = string.Concat(_seen.Select(static (seen, i) => seen ? _masks[i].Seen : _masks[i].Dark)); // JSON nodes would take ten times as long
        var saved = new JsonObject { ["clearblockamount"] = used.Length };
        for (int i = 0; i < used.Length; i++)
            (saved[$"cbx{i}"], saved[$"cby{i}"]) = (used[i].X, used[i].Y);
        PackEvent(saved);
        (saved["_uLastMulExpBase"], saved["_uLastMulFoodBase"], saved["_uLastMulCoinBase"]) = (Hero._spoilsExp.data, Hero._spoilsFood.data, Hero._spoilsGold.data);
        saved["_bossId"] = _bossId;
        PackRights(saved);
        saved["entries"] = _earlierEntries;
        saved["plan"] = _planChecksum;
        saved["open"] = IsWayOpen;
        saved["free"] = IsWayDownFree;
        saved["sockets"] = SocketsToOpen;
        saved["treasure"] = Race?.TreasureAt is var (x, y) ? x * Size + y : -1;
        saved["walk"] = PackBits([.. _blocks.Select(static block => block?.IsOpen == true)]);
        saved["holds"] = new JsonArray([.. Blocks.Where(static block => block.Monster + block.Rune + (uint)block.Chest != 0)
            .Select(static block => new JsonArray(block.X * Size + block.Y, block.Monster, block.Rune, (uint)block.Chest))]);
        saved["looted"] = new JsonArray([.. _lootedMonsters.Select(static one => new JsonArray(one.Block, one.Leader, one.Member))]);
        return $"{first.Write()[..^1]},{masks}{saved.Write()[1..]}";
    }

    /// <summary>Restores a saved layer and the hero's block. If the floor plan has changed since, the layer begins anew, because its saved walls and holes would be wrong.</summary>
    /// <exception cref="JsonException">The text is damaged.</exception>
    public static (GameMap Map, (int X, int Y) At) Unpack(string text)
    {
        var saved = Json.ParseObject(text);
        OldLayerFormat.Upgrade(saved);
        uint layer = Read<uint>("_idMapLevel");
        if (layer == 0 || layer > DataManager.Instance().GetGameConfig()._maxMapLevel)
            throw new JsonException("There is no such layer.");
        int scene = Read<int>("_idMapScene");
        var map = saved["_special"].Text() == "1" ? new GameMap(SpecialLevelData.FromSave(layer)) : new GameMap(new MapLevelConfig(layer), saved["entries"].As(GetEntriesForPage(layer, scene)));
        (Hero._spoilsExp.data, Hero._spoilsFood.data, Hero._spoilsGold.data) = (saved["_uLastMulExpBase"].As(0L), saved["_uLastMulFoodBase"].As(0L), saved["_uLastMulCoinBase"].As(0L));
        if (saved["plan"].TryAs(out uint plan) && !map.HasPlan(plan))
            return BeginAnew(map, saved);
        map._bossId = map.ReplaceIfUnknown(saved["_bossId"].As(0u), eBlockFuncType.eBFTypeMonsterDoor);
        map.RestoreContents(saved["holds"] as JsonArray);
        foreach (var looted in (saved["looted"] as JsonArray ?? []).OfType<JsonArray>().Where(static one => one.Count == 3))
            map._lootedMonsters.Add((looted[0].As(-1), looted[1].As(0u), looted[2].As(-1)));
        var used = Enumerable.Range(0, Read<ushort>("clearblockamount")).Select(i => map.GetGameMapBlock(Read<int>($"cbx{i}"), Read<int>($"cby{i}"))).ToHashSet();
        if (!map.Blocks.Any(block => block.Kind == eBlockFuncType.eBFTypeOpenHiddenArea && !used.Contains(block)))
            map.OpenHiddenArea();
        for (int i = 0; i < Size * Size; i++)
            if (Read<int>(GetMaskKey(i)) != 1)
                map.Discover(i / Size, i % Size);
        var walk = saved["walk"].Text() is { Length: > 0 } bits ? UnpackBits(bits) : null; // the open blocks; null in saves of older builds
        foreach (var block in map.Blocks.ToArray())
        {
            bool isUsed = used.Contains(block), isOpen = walk?[block.X * Size + block.Y] ?? (isUsed ? !GameMapBlock.StaysInWay(block.Kind) : block.IsOpen);
            if (block.IsOpen && !isOpen)
                map.OnLeave(block); // the block had closed or fallen behind the hero
            if (isUsed && isOpen)
                TurnIntoFloor(block);
            (block.IsCleared, block.IsOpen) = (block.IsCleared || isUsed, isOpen);
        }
        (map.IsWayDownFree, map.SocketsToOpen) = (saved["free"].As(false), saved["sockets"].As(0));
        map.Race?.Unpack(saved);
        map.UnpackEvent(saved);
        map.UnpackRights(saved);
        var at = (X: ReadBlockIndex("posx"), Y: ReadBlockIndex("posz"));
        if (!map.IsBlockOpen(at.X, at.Y) || !map.HasWayOut(at.X, at.Y))
            at = map.Start;
        if (!map.IsBlockOpen(at.X, at.Y))
            throw new JsonException("The saved layer has no floor.");
        map.RevealAround(at.X, at.Y);
        return (map, at);

        T Read<T>(string key) where T : IParsable<T> => saved[key].TryAs(out T? value) ? value : throw new JsonException($"The saved layer lacks {key}.");

        int ReadBlockIndex(string key) => (int)MathF.Floor(Read<float>(key) / BlockLayer.BlockSize);
    }

    internal static string GetMaskKey(int block) => $"maskx{block / Size}y{block % Size}";

    /// <summary>Restores the monsters, runes and chests on the blocks, or draws new ones if the save has none.</summary>
    void RestoreContents(JsonArray? holds)
    {
        if (holds is null)
            foreach (var block in Blocks)
                Fill(block);
        else
            foreach (var held in holds.OfType<JsonArray>())
                if (held.Count == 4 && _blocks.ElementAtOrDefault(held[0].As(-1)) is { } block)
                    (block.Monster, block.Rune, block.Chest) = (ReplaceIfUnknown(held[1].As(0u), block.Kind), held[2].As(0u), (eChestType)held[3].As(0u));
    }

    /// <summary>Returns the monster's id, or that of another one for this kind of block if the tables no longer have the monster.</summary>
    uint ReplaceIfUnknown(uint monster, eBlockFuncType place) => monster == 0 || DataManager.Instance().GetMonsterData(monster) is not null ? monster
        : Config.DrawMonster(GameMapBlock.IsMonster(place) ? place : eBlockFuncType.eBFTypeMonsterRare, Dice);

    /// <summary>True if the checksum belongs to this floor plan, or to an older form of it with a common monster in place of a gilded one: that changes no path.</summary>
    bool HasPlan(uint plan) => plan == _planChecksum || Blocks.Any(block => block.Kind == eBlockFuncType.eBFTypeMonsterRare && GetPlanChecksum(block) == plan);

    /// <param name="common">A block whose monster counts as a common one.</param>
    uint GetPlanChecksum(GameMapBlock? common = null) => Blocks.Aggregate(0u, (sum, block) =>
    {
        var kind = block == common ? eBlockFuncType.eBFTypeMonsterNormal : block.Kind;
        short build = block.Cell.Build == PlanCell.Slide ? PlanCell.Floor : block.Cell.Build; // slides were plain floor in older builds, and that changes no path
        return BitOperations.Crc32C(sum, (ulong)(block.X * Size + block.Y) << 32 | (uint)build << 24 | (uint)kind << 8 | (uint)block.Cell.Open);
    });

    static (GameMap Map, (int X, int Y) At) BeginAnew(GameMap old, JsonObject saved)
    {
        if (old.Race is not null)
            return (old, old.Start);
        var map = new GameMap(old.Layer, old._earlierEntries);
        if (saved["open"].As(false))
            foreach (var gatekeeper in map.Blocks.Where(static block => block.Kind == eBlockFuncType.eBFTypeMonsterDoor).ToArray())
                TurnIntoFloor(gatekeeper); // already beaten
        (map.IsWayDownFree, map.SocketsToOpen) = (saved["free"].As(false), saved["sockets"].As(0)); // the hero keeps what he has earned
        map.UnpackRights(saved);
        map.ChooseMeeting();
        return (map, map.Start);
    }

    internal static BitArray UnpackBits(string bits) => new(Convert.FromBase64String(bits)) { Length = Size * Size };

    static string PackBits(bool[] flags)
    {
        byte[] bytes = new byte[(flags.Length + 7) / 8];
        new BitArray(flags).CopyTo(bytes, 0);
        return Convert.ToBase64String(bytes);
    }
}
