namespace Gloamhold;

/// <summary>A strengthening step of a gear slot: the attributes that it adds, and the price of the next step.</summary>
public sealed class StrengthenData(CsvRow row)
{
    public readonly uint _idGroup = row.Uint(0); // the gear slot
    public readonly uint _uLev = row.Uint(1);
    public readonly RandomData._UINT _ConsumeIronAmount = row.Uint(2).Guarded();
    public readonly RandomData._UINT _ConsumeCopperAmount = row.Uint(3).Guarded();
    public readonly RandomData._UINT _ConsumeSilverAmount = row.Uint(4).Guarded();
    public readonly RandomData._UINT _ConsumeMoney = row.Uint(5).Guarded();
    public readonly uint _uBaseAttrType0 = row.Uint(7);
    public readonly RandomData._FLOAT _fBaseAttrVal0 = row.Float(8).Guarded();
    public readonly uint _uBaseAttrType1 = row.Uint(9);
    public readonly RandomData._FLOAT _fBaseAttrVal1 = row.Float(10).Guarded();
    public readonly string _strEffect = row.Text(11); // the effect that makes a weapon glow

    public static bool LoadStrengthenData(List<StrengthenData> list) => Records.Load("@strengthen", list, row => new(row), keepsIdZero: true);

    public void AddTo(RoleAttr attributes)
    {
        attributes._arrAttrVal[_uBaseAttrType0] += _fBaseAttrVal0;
        attributes._arrAttrVal[_uBaseAttrType1] += _fBaseAttrVal1;
    }
}
