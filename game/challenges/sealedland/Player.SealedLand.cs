namespace Gloamhold;

// What he finds for the sealed land, and there.
public sealed partial class Player
{
    /// <summary>Wool for its altars.</summary>
    public const uint AltarWool = 402046;

    /// <summary>While its altars are cold, monsters leave wool. It perishes when the land is sealed again.</summary>
    void DropWool(MonsterData monster)
    {
        if (DataManager.Instance()._sealedLand is not { } land || land.NextPart <= GameApplication.Instance.GetServerTime()
            || land.GetDrop()?.Split(';') is not [var table, .. { Length: 3 } chances] || monster._uType > 2)
            return;
        if (GameApplication.Instance.GetRandom().Whole(0, AllChances) < Told.Number(chances[2 - (int)monster._uType]))
            OnDropTable((uint)Told.Number(table), "monster", land.EndTime);
    }
}
