using static Gloamhold.eUIGameWndType;

namespace Gloamhold;

/// <summary>When the smith's house and each of its rooms open: from a layer on, or with the lesson about it.</summary>
static class Smithy
{
    static readonly Dictionary<eUIGameWndType, (Func<GameConfig, int> Layer, int Lesson)> _rooms = new()
    {
        [eDialogBlacksmithType] = (static config => config._BlacksmithStrengthLimitLev, 20),
        [eDialogEquipmentAddonType] = (static config => config._BlacksmithStrengthLimitLev, 20),
        [eDialogEquipmentDemonType] = (static config => config._BlacksmithDemonLimtLev, 21),
        [eDialogEquipmentEmbedType] = (static config => config._BlacksmithEmbedLimtLev, 22),
        [eDialogEquipmentRecastType] = (static config => config._BlacksmithRecastLimitLev, 23),
        [eDialogEquipmentAlchemyType] = (static config => config._BlacksmithAlchemyLimitLev, 36),
    };

    /// <summary>The layer that opens a room; 0 if it is none of his.</summary>
    public static uint LayerOf(eUIGameWndType room) => _rooms.TryGetValue(room, out var known) ? (uint)known.Layer(DataManager.Instance().GetGameConfig()) : 0;

    /// <summary>The hero has had the lesson about a room.</summary>
    public static bool Teaches(Player hero, eUIGameWndType room) => _rooms.TryGetValue(room, out var known) && hero.IsLearn(known.Lesson);
}
