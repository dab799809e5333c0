using static Gloamhold.eUIGameWndType;

namespace Gloamhold;

/// <summary>Knows from which layer on a hero can enter a window. The balance says it for the windows listed here, <see cref="WindowAttribute"/> for all others.</summary>
static class Openings
{
    /// <summary>The layer from the balance, and the lesson that opens the window too; 0 for none.</summary>
    static readonly Dictionary<eUIGameWndType, (Func<GameConfig, long> Layer, int Lesson)> _fromBalance = new()
    {
        [eDialogBlacksmithType] = (static config => config._BlacksmithStrengthLimitLev, 20),
        [eDialogEquipmentAddonType] = (static config => config._BlacksmithStrengthLimitLev, 20),
        [eDialogEquipmentDemonType] = (static config => config._BlacksmithDemonLimtLev, 21),
        [eDialogEquipmentEmbedType] = (static config => config._BlacksmithEmbedLimtLev, 22),
        [eDialogEquipmentRecastType] = (static config => config._BlacksmithRecastLimitLev, 23),
        [eDialogEquipmentAlchemyType] = (static config => config._BlacksmithAlchemyLimitLev, 36),
        [eDialogMonsterBook] = (static config => config._uMonsterCardOpenLevel.data, 0),
        [eDialogMonsterCard] = (static config => config._uMonsterCardOpenLevel.data, 0),
        [eDialogWoodenRes] = (static config => config._uPVEWoodenOpenLevel.data, 0),
        [eDialogExplore] = (static config => config._exploreStartLayer, 0),
        [eDialogSkin] = (static config => config._skinUnlockLv.data, 0),
        [eDialogPveCenter] = (static config => config._uPVETowerOpenLevel.data, 0),
        [eDialogTowerPve] = (static config => config._uPVETowerOpenLevel.data, 0),
        [eDialogTrainPve] = (static config => config._uPVETrainOpenLevel.data, 0),
        [eDialogSelectArena] = (static config => config._topbattle.data, 0),
        [eDialogTopBattle] = (static config => config._topbattle.data, 0),
        [eDialogMineWar] = (static config => config._unlockLayerOfMineWar.data, 0),
        [eDialogWorldMineWar] = (static config => config._unlockLayerOfWorldMineWar.data, 0),
        [eDialogSlotType] = (static config => config._UnLockCall.data, 0),
        [eDialogArtifact] = (static config => config._UnLockArtifact.data, 0),
    };

    /// <summary>Returns the layer from which on a window can be entered; 0 if it is always open.</summary>
    public static uint LayerOf(eUIGameWndType window) =>
        _fromBalance.TryGetValue(window, out var known) ? (uint)known.Layer(DataManager.Instance().GetGameConfig()) : uiManager.AttributeOf(window)?.Layer ?? 0;

    /// <summary>True if a hero who has reached this layer can enter a window. The arena depends on his level instead.</summary>
    public static bool IsOpen(eUIGameWndType window, uint layer) =>
        window == eDialogArenaType ? GameApplication.Instance.GetPlayer()?.IsArenaOpen == true : LayerOf(window) <= layer;

    /// <summary>True if the hero has had the lesson that opens a window.</summary>
    public static bool HasHadLesson(Player hero, eUIGameWndType window) => _fromBalance.TryGetValue(window, out var known) && known.Lesson > 0 && hero.IsLearn(known.Lesson);
}
