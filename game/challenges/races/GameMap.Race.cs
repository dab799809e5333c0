using System.Globalization;
using System.Text.Json.Nodes;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// The layer of a race. It has no monsters, and the hero sees all of it from the start.
public sealed partial class GameMap
{
    public GameMap(SpecialLevelData level)
    {
        Config = new(level.Home);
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
    internal void Take(GameMapBlock block) => Clear(block);

    void PackRace(JsonObject saved)
    {
        var treasure = Race?.Treasure ?? TreasureState.None;
        saved["_special"] = Race is null ? 0 : 1;
        saved["_specialTimeLeft"] = Race?.Left ?? 0;
        saved["_specialResourceID"] = (Race is { Got: > 0 } ? Race.Prize : 0).Digits();
        saved["_specialResourceGot"] = (Race?.Got ?? 0).Digits();
        saved["_superResourceStatus"] = ((int)(treasure == TreasureState.Gone ? TreasureState.Out : treasure)).Digits();
        saved["_changeResource"] = Race is { RichLeft: > 0 } ? 1 : 0;
        saved["_changeResourceTime"] = (Race?.RichFor ?? 0).ToString("G7", CultureInfo.InvariantCulture);
        saved["_bEnterSpecailFromSelectLevel"] = (Race is not null).ToString();
    }
}
