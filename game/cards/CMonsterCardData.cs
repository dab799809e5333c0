namespace Gloamhold;

/// <summary>A card of the monster book. The hero completes it with enough of its pieces.</summary>
public sealed class CMonsterCardData(CsvRow row)
{
    public readonly uint _uMonstID = row.UintOr0(1);
    public readonly uint _uMonstChipID = row.UintOr0(2);
    public readonly RandomData._INT _nMonstChipNum = row.IntOr0(3).Guarded();
    public readonly uint _uRightID = row.UintOr0(5); // the advantage that the complete card gives
    public readonly uint _uUnLockLevel = row.UintOr0(7);
    public readonly string strGetLevel = row.Text(8); // the layers on which its pieces are found

    /// <summary>Loads the cards in the order in which a hero can meet the monsters.</summary>
    public static bool Load(List<CMonsterCardData> list)
    {
        bool found = Records.Load("@monstercard", list, row => new(row));
        list.SortBy(card => card._uUnLockLevel);
        return found;
    }
}
