namespace Gloamhold;

/// <summary>A row of the item table: what all items with the same id have in common.</summary>
public sealed partial class ItemData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _idSuit = row.UintOr0(1);
    public readonly uint _order = ReadGrade(row[2]).Order;
    public readonly uint _star = ReadGrade(row[2]).Star;
    public readonly uint _strengthenMax = row.UintOr0(4); // the highest strengthening step that the gear can use
    public readonly uint[] _strRight = row.Uints(5); // new gear may get one of these advantages
    public readonly float _rightRate = row.FloatOr0(6); // the chance for an advantage, from 0 to 1
    public readonly eItemType _type = (eItemType)row.Uint(7);
    public readonly uint _subType = row.Uint(8); // for gear, its slot
    public readonly uint _thridType = row.Uint(9); // the class of gear; alchemy never changes it
    public readonly uint _idNameTxt = row.Uint(10);
    public readonly uint _idDescTxt = row.Uint(11);
    public readonly uint _idTypeTxt = row.Uint(12);
    public readonly string _icon = row.Text(13);
    public readonly string _model = row.Text(14);
    public readonly RandomData._UINT _uSellMoney = row.Uint(16).Guarded();
    public readonly RandomData._UINT _uSellObsidian = row.UintOr0(17).Guarded();
    public readonly string _sellSoulOfDust = row.Text(18); // the amount of soul dust when sold; "2_5" means 2 to 4
    public readonly uint _exchangeID = row.PairOr0(19).First; // the item that it turns into when used
    public readonly RandomData._UINT _exchangeCount = row.PairOr0(19).Second.Guarded();
    public readonly RandomData._UINT _uOnekeyGem = row.Uint(20).Guarded(); // the price in gems for one that the hero lacks
    public readonly uint _uUseLimitLevel = row.Uint(21);
    public readonly uint _uNoEquipColorLev = row.Uint(22);
    public readonly uint _uOverlayCnt = row.Uint(23); // the size of a full stack
    public readonly uint _uCoolGroupID = row.Uint(24);
    public readonly uint _uCoolDownTimeSed = row.Uint(25);
    public readonly uint _uExistTimeSec = row.Uint(26); // 0 for no limit
    public readonly bool _bSaveLib = row.Uint(27) != 0; // the item goes into the storage when the hero comes home
    public readonly eItemEffectType _effectType = (eItemEffectType)row.Uint(28);
    public readonly ArrayTemplate_UINT? _effectData = HasTextEffect(row) ? null : Effect(row[29]);
    public readonly string _effectStr = HasTextEffect(row) ? row.Text(29) : "";
    public readonly uint _uGemSlotCntMin = row.Uint(30);
    public readonly uint _uGemSlotCntMax = row.Uint(31); // exclusive
    public readonly uint _uRandomAttrCntMin = row.Uint(33);
    public readonly uint _uRandomAttrCntMax = row.Uint(34);
    public readonly uint _uRandomAttrLevMin = row.Uint(35); // the lowest level of the random properties; for a jewel, the id of the next grade
    public readonly uint _uRandomAttrLevMax = row.Uint(36); // the highest level; for a jewel, how many make one of the next grade
    public readonly RoleAttr _attrBase = RoleAttr.Read(row, 37);

    public static bool Load(List<ItemData> list)
    {
        bool found = Records.Load("@item", list, row => new(row));
        list.SortBy(item => item._id);
        return found;
    }

    // Reads a grade, which can have a star, such as "12_3".
    static (uint Order, uint Star) ReadGrade(ReadOnlySpan<char> cell) => cell.Contains('_') ? RecordCells.PairOr0(cell) : (RecordCells.UintOr0(cell), 0);

    static bool HasTextEffect(CsvRow row) => (eItemEffectType)row.Uint(28) == eItemEffectType.eItemEffectTypeRandomExchange;

    static ArrayTemplate_UINT? Effect(ReadOnlySpan<char> cell)
    {
        if (cell.IsEmpty)
            return null;
        var numbers = new ArrayTemplate_UINT(1 + cell.Count(';') + cell.Count('_'));
        int i = 0;
        foreach (var part in cell.SplitAny(';', '_'))
            numbers[i++] = RecordCells.UintOr0(cell[part]);
        return numbers;
    }
}
