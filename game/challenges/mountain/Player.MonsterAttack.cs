namespace Gloamhold;

// The loot of Mount Hiccup's guards.
public sealed partial class Player
{
    /// <summary>Gives the hero the loot of a guard. Afterwards <see cref="_dropItems"/> lists it.</summary>
    void TakeLootOf(uint monster)
    {
        _dropItems.Clear();
        if (DataManager.Instance().GetMonsterData(monster) is not { } guard)
            return;
        OnDropTable(guard._idDropTable, "monster");
        OnDropMonsterChip(guard);
    }
}
