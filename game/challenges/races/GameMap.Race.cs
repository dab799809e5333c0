using System.Globalization;
using System.Text.Json.Nodes;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// The layer of a race. It has no monsters, and the hero sees all of it from the start.
public sealed partial class GameMap
{
    public GameMap(SpecialLevelData level)
    {
        Config = new(level.RegionLayer);
        Draw(LayerPlan.OfRace(level._uMapPath) ?? throw new InvalidDataException($"Race {level._id} has no floor plan."));
        Start = Blocks.Where(static block => block.Kind == eBFTypeSpawnPoint).Select(static block => (block.X, block.Y)).First();
        foreach (var block in Blocks)
            Fill(block);
        UnmaskAllBlock();
        Race = new(level, this);
    }

    /// <summary>The race on this layer; null on an ordinary layer.</summary>
    public Race? Race { get; }

    /// <summary>Puts the race's treasure on a free block.</summary>
    internal void PutTreasure(GameMapBlock block)
    {
        (block.Kind, block.IsCleared) = (eBFTypeSuperResource, false);
        Changed?.Invoke(block);
    }

    /// <summary>Removes a packet or the treasure from a block.</summary>
    internal void RemoveLoot(GameMapBlock block) => Clear(block);

    void PackRace(JsonObject saved)
    {
        var treasure = Race?.Treasure ?? TreasureState.None;
        saved["_special"] = Race is null ? 0 : 1;
        saved["_specialTimeLeft"] = Race?.SecondsLeft ?? 0;
        saved["_specialResourceID"] = (Race is { Collected: > 0 } ? Race.PrizeId : 0).ToJsonText();
        saved["_specialResourceGot"] = (Race?.Collected ?? 0).ToJsonText();
        saved["_superResourceStatus"] = ((int)(treasure == TreasureState.Gone ? TreasureState.Out : treasure)).ToJsonText(); // Gone is saved as Out without a block
        saved["_changeResource"] = Race is { RichSecondsLeft: > 0 } ? 1 : 0;
        saved["_changeResourceTime"] = (Race?.RichSecondsPassed ?? 0).ToString("G7", CultureInfo.InvariantCulture);
        saved["_bEnterSpecailFromSelectLevel"] = (Race is not null).ToString();
    }
}
