using System.Runtime.CompilerServices;

namespace Gloamhold;

/// <summary>What an actor is able to do, or what a thing adds to it: for each <see cref="eRoleAttr"/> a value and a percent bonus (0.1 for +10 %).</summary>
public sealed partial class RoleAttr
{
    const int Kinds = (int)eRoleAttr.eRAMax;

    public readonly ArrayTemplate_FLOAT _arrAttrVal = new(Kinds);
    public readonly ArrayTemplate_FLOAT _arrAttrPercent = new(Kinds);

    /// <summary>Reads 58 cells: a value and percent points for each kind.</summary>
    /// <exception cref="BadCell">One of them holds no number.</exception>
    [MethodImpl(CsvReader.Busy)]
    public static RoleAttr Read(CsvRow row, int column)
    {
        var attr = new RoleAttr();
        for (int i = 0; i < Kinds; i++)
        {
            if (row.Float(column + 2 * i) is not 0 and var value) // most are 0 already
                attr._arrAttrVal[i] = value;
            if (row.Float(column + 2 * i + 1) is not 0 and var percent)
                attr._arrAttrPercent[i] = percent / 100;
        }
        return attr;
    }

    public void Clear()
    {
        for (int i = 0; i < Kinds; i++)
            (_arrAttrVal[i], _arrAttrPercent[i]) = (0, 0);
    }

    /// <summary>Adds another set so many times; -1 takes it away.</summary>
    public void Equip(RoleAttr attr, int mul = 1)
    {
        for (int i = 0; i < Kinds; i++)
        {
            _arrAttrVal[i] += attr._arrAttrVal[i] * mul;
            _arrAttrPercent[i] += attr._arrAttrPercent[i] * mul;
        }
    }

    public void UnEquip(RoleAttr attr) => Equip(attr, -1);

    /// <summary>What counts in a fight: the value with its bonus. The generic attack raises both ends of the range.</summary>
    public float GetVal(uint idx)
    {
        float value = GetValExt(idx, 0);
        return idx <= (uint)eRoleAttr.eRAAttackMaxVal ? value + GetValExt((uint)eRoleAttr.eRAAttackVal, 0) : value;
    }

    public float GetVal(eRoleAttr type) => GetVal((uint)type);

    /// <summary>An amount from elsewhere, raised by this value and its bonus.</summary>
    public float GetValExt(uint idx, uint val) => (_arrAttrVal[idx] + val) * (1 + _arrAttrPercent[idx]);
}
