using System.Collections;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

// The layer in the save: he goes on where he was, with the same foes, dusk and chests.
public sealed partial class GameMap
{
    readonly int _entries;
    uint _plan; // tells floor plans apart

    /// <param name="at">Where he stands.</param>
    public string Pack((int X, int Y) at) => new JsonObject
    {
        ["race"] = Race?.Pack(),
        ["layer"] = Layer,
        ["entries"] = _entries,
        ["plan"] = _plan,
        ["x"] = at.X,
        ["y"] = at.Y,
        ["open"] = IsWayOpen,
        ["free"] = IsNextFree,
        ["found"] = !Blocks.Any(static block => block.IsHidden || block.Kind == eBlockFuncType.eBFTypeHiddenArea),
        ["seen"] = Bits(_seen),
        ["walk"] = Bits([.. _blocks.Select(static block => block?.IsOpen == true)]),
        ["used"] = Bits([.. _blocks.Select(static block => block?.IsCleared == true)]),
        ["gone"] = Bits([.. _blocks.Select(static block => block is null)]),
        ["holds"] = new JsonArray([.. Blocks.Where(static block => block.Monster + block.Rune + (uint)block.Chest != 0)
            .Select(static block => new JsonArray(block.X * Size + block.Y, block.Monster, block.Rune, (uint)block.Chest))]),
        ["event"] = PackEvent(),
        ["rights"] = PackRights(),
    }.Write();

    /// <summary>The layer as it was, and where he stood. If its floor plan has been redrawn since, he begins the layer anew: what was kept would put walls and holes where there are none.</summary>
    /// <exception cref="JsonException">It is damaged.</exception>
    public static (GameMap Map, (int X, int Y) At) Unpack(string saved)
    {
        var data = Json.ParseObject(saved);
        uint layer = data["layer"].As(0u);
        if (data["race"] is not JsonArray && (layer == 0 || layer > DataManager.Instance().GetGameConfig()._maxMapLevel))
            throw new JsonException("There is no such layer.");
        var map = data["race"] is JsonArray race ? new GameMap(SpecialLevelData.Of(race)) : new GameMap(new MapLevelConfig(layer), data["entries"].As(0));
        if (!map.IsDrawnAs(data["plan"].As(0u)))
            return Renew(map, data);
        BitArray seen = Read("seen"), walk = Read("walk"), used = Read("used"), gone = Read("gone");
        foreach (var held in (data["holds"] as JsonArray ?? []).OfType<JsonArray>())
            if (held.Count == 4 && map._blocks.ElementAtOrDefault(held[0].As(-1)) is { } block)
                (block.Monster, block.Rune, block.Chest) = (map.Known(held[1].As(0u), block.Kind), held[2].As(0u), (eChestType)held[3].As(0u));
        if (data["found"].As(false))
            map.OpenHiddenArea();
        for (int i = 0; i < map._blocks.Length; i++)
        {
            map._seen[i] = seen[i];
            if (gone[i])
                map._blocks[i] = null;
            else if (map._blocks[i] is { } block)
            {
                if (used[i] && walk[i])
                    LayBare(block);
                (block.IsCleared, block.IsOpen) = (used[i], walk[i]);
            }
        }
        (map.IsWayOpen, map.IsNextFree) = (data["open"].As(false), data["free"].As(false));
        map.Race?.Unpack((JsonArray)data["race"]!);
        map.UnpackEvent(data["event"]);
        map.UnpackRights(data["rights"]);
        var at = (X: data["x"].As(-1), Y: data["y"].As(-1));
        return (map, map.IsBlockOpen(at.X, at.Y) && map.HasWayOut(at.X, at.Y) ? at : map.Start);

        BitArray Read(string key) => data[key].Text() is { Length: > 0 } text
            ? new(Convert.FromBase64String(text)) { Length = Size * Size }
            : throw new JsonException($"The saved layer lacks {key}.");
    }

    /// <summary>Whom the tables don't know any more, somebody of today stands in for.</summary>
    uint Known(uint monster, eBlockFuncType place) => monster == 0 || DataManager.Instance().GetMonsterData(monster) is not null ? monster
        : Config.DrawMonster(GameMapBlock.IsMonster(place) ? place : eBlockFuncType.eBFTypeMonsterRare, Dice);

    /// <summary>A layer that has just been drawn has the floor plan of a saved one. Some gilded monsters stand where older builds had common ones: that changes no way.</summary>
    bool IsDrawnAs(uint plan) => plan == _plan || Blocks.Any(block => block.Kind == eBlockFuncType.eBFTypeMonsterRare && SumOfPlan(block) == plan);

    /// <param name="common">Who counts as a common monster.</param>
    uint SumOfPlan(GameMapBlock? common = null) => Blocks.Aggregate(0u, (sum, block) =>
    {
        var kind = block == common ? eBlockFuncType.eBFTypeMonsterNormal : block.Kind;
        short build = block.Cell.Build == PlanCell.Slide ? PlanCell.Floor : block.Cell.Build; // one walks there as before it was smooth
        return BitOperations.Crc32C(sum, (ulong)(block.X * Size + block.Y) << 32 | (uint)build << 24 | (uint)kind << 8 | (uint)block.Cell.Open);
    });

    static (GameMap Map, (int X, int Y) At) Renew(GameMap old, JsonObject data)
    {
        if (old.Race is not null)
            return (old, old.Start);
        var map = new GameMap(old.Layer, old._entries);
        if (data["open"].As(false))
            foreach (var gatekeeper in map.Blocks.Where(static block => block.Kind == eBlockFuncType.eBFTypeMonsterDoor).ToArray())
                LayBare(gatekeeper); // he has beaten him already
        map.IsNextFree = data["free"].As(false);
        map.UnpackRights(data["rights"]);
        map.SocketsToOpen = data["event"]?["sockets"].As(0) ?? 0; // he has paid for them
        map.Invite();
        return (map, map.Start);
    }

    static string Bits(bool[] flags)
    {
        byte[] bytes = new byte[(flags.Length + 7) / 8];
        new BitArray(flags).CopyTo(bytes, 0);
        return Convert.ToBase64String(bytes);
    }
}
