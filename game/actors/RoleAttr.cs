using System.Runtime.CompilerServices;

namespace Gloamhold;

/// <summary>The attributes of an actor, or those that an item or status adds: for each <see cref="eRoleAttr"/> a value and a bonus (0.1 for +10 %).</summary>
public sealed partial class RoleAttr
{
    const int AttributeCount = (int)eRoleAttr.eRAMax;

    public readonly ArrayTemplate_FLOAT _arrAttrVal = new(AttributeCount);
    public readonly ArrayTemplate_FLOAT _arrAttrPercent = new(AttributeCount);

    /// <summary>Reads 58 cells: a value and a bonus in percent for each attribute.</summary>
    /// <exception cref="BadCell">A cell holds no number.</exception>
    [MethodImpl(CsvReader.HotPath)]
    public static RoleAttr Read(CsvRow row, int column)
    {
        var attr = new RoleAttr();
        for (int i = 0; i < AttributeCount; i++)
        {
            if (row.Float(column + 2 * i) is not 0 and var value) // skips 0, which most cells hold and which is already set
                attr._arrAttrVal[i] = value;
            if (row.Float(column + 2 * i + 1) is not 0 and var percent)
                attr._arrAttrPercent[i] = percent / 100;
        }
        return attr;
    }

    public void Clear()
    {
        for (int i = 0; i < AttributeCount; i++)
            (_arrAttrVal[i], _arrAttrPercent[i]) = (0, 0);
    }

    /// <summary>Adds another set of attributes <paramref name="mul"/> times; -1 subtracts it.</summary>
    public void Equip(RoleAttr attr, int mul = 1)
    {
        for (int i = 0; i < AttributeCount; i++)
        {
            _arrAttrVal[i] += attr._arrAttrVal[i] * mul;
            _arrAttrPercent[i] += attr._arrAttrPercent[i] * mul;
        }
    }

    public void UnEquip(RoleAttr attr) => Equip(attr, -1);

    /// <summary>The value with its bonus, as fights use it. The general attack is added to both the minimum and the maximum.</summary>
    public float GetVal(uint idx)
    {
        float value = GetValExt(idx, 0);
        return idx <= (uint)eRoleAttr.eRAAttackMaxVal ? value + GetValExt((uint)eRoleAttr.eRAAttackVal, 0) : value;
    }

    public float GetVal(eRoleAttr type) => GetVal((uint)type);

    /// <summary>The sum of the attribute's value and <paramref name="val"/>, with the bonus applied to both.</summary>
    public float GetValExt(uint idx, uint val) => (_arrAttrVal[idx] + val) * (1 + _arrAttrPercent[idx]);
}
