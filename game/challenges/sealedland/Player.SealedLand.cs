namespace Gloamhold;

// The wool that the hero finds for the sealed land.
public sealed partial class Player
{
    /// <summary>The item id of the wool for the altars of the sealed land.</summary>
    public const uint AltarWool = 402046;

    /// <summary>Lets a monster drop wool, by chance, during part 1 of the sealed land. The wool disappears when the event ends.</summary>
    void DropWool(MonsterData monster)
    {
        if (DataManager.Instance()._sealedLand is not { } land || land.NextPartTime <= GameApplication.Instance.GetServerTime()
            || land.GetExtraDrop()?.Split(';') is not [var table, .. { Length: 3 } chances] || monster._uType > 2)
            return;
        // The chances are for a boss (type 2), an elite (1) and any other monster (0).
        if (GameApplication.Instance.GetRandom().Whole(0, ChanceScale) < ServerLists.Number(chances[2 - (int)monster._uType]))
            OnDropTable((uint)ServerLists.Number(table), "monster", land.EndTime);
    }
}
