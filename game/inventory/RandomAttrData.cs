namespace Gloamhold;

/// <summary>The range of random properties at a level. Attributes with a minimum of 0 are never drawn.</summary>
public sealed class RandomAttrData(CsvRow row)
{
    public readonly uint _uLev = row.Uint(1);
    public readonly RoleAttr _attrMin = RoleAttr.Read(row, 5);
    public readonly RoleAttr _attrMax = RoleAttr.Read(row, 63);

    /// <summary>True if the attribute can be drawn.</summary>
    public bool Has(int kind) => _attrMin._arrAttrVal[kind] != 0 || _attrMin._arrAttrPercent[kind] != 0;

    public static bool Load(List<RandomAttrData> list) => Records.Load("@randomattr", list, row =>
    {
        var data = new RandomAttrData(row);
        for (int i = 0; i < (int)eRoleAttr.eRAMax; i++)
            if (data._attrMin._arrAttrVal[i] is var least && data._attrMax._arrAttrVal[i] is var most && least > most)
                Log.Error($"randomattr data error : min vaule > max vaule ID:{row.Uint(0)} attr index:{(eRoleAttr)i} vaule:{least}>{most}");
        return data;
    });
}
