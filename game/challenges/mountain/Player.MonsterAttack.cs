namespace Gloamhold;

// What the mountain's guards leave him.
public sealed partial class Player
{
    /// <summary>He gets what a guard has left; it stands in <see cref="_dropItems"/>.</summary>
    void TakeLootOf(uint monster)
    {
        _dropItems.Clear();
        if (DataManager.Instance().GetMonsterData(monster) is not { } guard)
            return;
        OnDropTable(guard._idDropTable, "monster");
        OnDropMonsterChip(guard);
    }
}
