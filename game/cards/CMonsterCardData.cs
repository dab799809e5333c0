namespace Gloamhold;

/// <summary>A card of the monster book. Enough of its chips complete it.</summary>
public sealed class CMonsterCardData(CsvRow row)
{
    public readonly uint _uMonstID = row.UintOr0(1);
    public readonly uint _uMonstChipID = row.UintOr0(2);
    public readonly RandomData._INT _nMonstChipNum = row.IntOr0(3).Guarded();
    public readonly uint _uRightID = row.UintOr0(5); // what the complete card brings
    public readonly uint _uUnLockLevel = row.UintOr0(7);
    public readonly string strGetLevel = row.Text(8); // where to find its chips

    /// <summary>The list is in the order in which a hero can meet them.</summary>
    public static bool Load(List<CMonsterCardData> list)
    {
        bool found = Records.Load("@monstercard", list, row => new(row));
        list.SortBy(card => card._uUnLockLevel);
        return found;
    }
}
