namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, MonsterData> _arrMonsterData = new(static monster => monster._id);
    public readonly Dictionary<uint, AICtrlData> _dicAICtrlData = [];

    public MonsterData? GetMonsterData(uint idMonster)
    {
        var monster = _arrMonsterData.Of(idMonster);
        if (monster is null)
            Log.Error($"data is null monster id{idMonster}");
        return monster;
    }

    /// <summary>Returns the seats (see <see cref="MonsterId"/>) of the monsters on a layer, except for its boss. Deep in a region there are more of them.</summary>
    public uint[] GetMonsterSeats(uint layer) => [.. MonsterId.CommonSeats.Where(seat => _arrMonsterData.Of(MonsterId.Of(layer, seat)) is not null)];

    /// <summary>Returns the monster that lives on this layer but not yet on the layer above it; null if there is none.</summary>
    public MonsterData? GetNewMonster(uint layer) =>
        GetMonsterSeats(layer).Except(GetMonsterSeats(Math.Max(1, layer - 1))).Select(seat => _arrMonsterData.Of(MonsterId.Of(layer, seat))).FirstOrDefault();

    public AICtrlData? GetAICtrlData(uint id) => _dicAICtrlData.GetValueOrDefault(id);

    [Loads(7, "@monster", "LoadMonsterData failed!")]
    bool LoadMonsters()
    {
        bool loaded = MonsterData.Load(_arrMonsterData);
        _arrMonsterData.Of(0); // builds the index now, not in the frame in which the first monster appears
        return loaded;
    }

    [Loads(49, "@ai_ctrl", "Load ai_ctrl.txt failed!")]
    bool LoadTricks() => AICtrlData.Load(_dicAICtrlData);
}
