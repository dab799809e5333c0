using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>All advantages of an actor. The same one can be in the list several times.</summary>
public sealed class RoleRight(IRole? owner)
{
    public readonly List<Right> _arrRightList = [];

    public Right? AddRight(uint id, _eRightEvent evt)
    {
        if (DataManager.Instance().GetRightData(id) is not { } data)
            return null;
        var right = new Right(id, data, evt);
        _arrRightList.Add(right);
        Apply(data, given: true);
        return right;
    }

    /// <summary>Removes one advantage of this id. Returns false if there is none.</summary>
    public bool DelRight(uint id) => Remove(_arrRightList.FindIndex(right => right._id == id));

    public Right? GetRight(eAddonEffectType type)
    {
        foreach (var right in _arrRightList)
            if (right._data._type == type)
                return right;
        return null;
    }

    public List<Right> GetEquipmentRight() => _arrRightList.FindAll(static right => right._removeCondition == _eRightEvent.Equip);

    public void DelEquipmentRight(List<Right> rights)
    {
        foreach (var right in rights)
            Remove(_arrRightList.IndexOf(right));
    }

    /// <summary>Removes all advantages that an event ends.</summary>
    public void OnEvent(_eRightEvent evt)
    {
        for (int i = 0; i < _arrRightList.Count;)
            if (_arrRightList[i]._removeCondition != evt || !Remove(i))
                i++;
    }

    /// <summary>Returns one row for each type of advantage, with the sum of the values.</summary>
    public List<RightData> CountAllRightByType()
    {
        var list = new List<RightData>();
        foreach (var group in _arrRightList.GroupBy(static right => right._data._type))
            list.Add(new() { _type = group.Key, _value = group.Sum(static right => GetShownValue(right._data)) });
        return list;
    }

    /// <summary>Returns a value multiplied by 1 plus the sum of all advantages of a type, but never by less than 0.</summary>
    public float Effect(float val, eAddonEffectType type) => Factor(type) is var factor && factor == 1 ? val : factor * val;

    public uint Effect(uint val, eAddonEffectType type) => Factor(type) is var factor && factor == 1 ? val : (uint)(factor * val);

    public long Effect(long val, eAddonEffectType type) => Factor(type) is var factor && factor == 1 ? val : (long)(factor * val);

    /// <summary>Returns a price after all advantages of a type, rounded down. It only becomes 0 if the advantages take all of it.</summary>
    public uint Price(uint price, eAddonEffectType reduced) => (decimal)Factor(reduced) * price is var left && left is > 0 and < 1 ? 1 : (uint)left;

    /// <summary>Returns the sum of all advantages of a type; 0 if the server has switched off this type, or all of them together with the monster cards.</summary>
    public float GetAddVauleByType(eAddonEffectType type)
    {
        float sum = 0;
        if (GameSwitch._bSwitchMonsterCard && GameApplication.Instance._bSwitchRight[(int)type])
            foreach (var right in _arrRightList)
                sum += right.GetEffect(type);
        return sum;
    }

    public JsonArray PackJsonData() =>
        [.. _arrRightList.Where(static right => right._removeCondition == _eRightEvent.Ever).Select(static right => right._id.ToJsonText())];

    public void UnpackFromJsonData(JsonNode? data)
    {
        foreach (var id in data as JsonArray ?? [])
            AddRight(id.As(0u), _eRightEvent.Ever);
    }

    float Factor(eAddonEffectType type) => Math.Max(0, 1 + GetAddVauleByType(type));

    bool Remove(int index)
    {
        if (index < 0)
            return false;
        var right = _arrRightList[index];
        _arrRightList.RemoveAt(index);
        Apply(right._data, given: false);
        return true;
    }

    void Apply(RightData data, bool given)
    {
        owner?.SetAttrNeedCalculate(); // an advantage can change the maximum health, or a status that adds attributes
        uint value = (uint)Math.Max(0, data._value);
        if (owner is null || value == 0)
            return;
        switch (data._type)
        {
            case eAddonEffectType.eAETSkillFix:
                Change(owner._skillEffectAddon, ref owner._skillEffectFlag);
                break;
            case eAddonEffectType.eAETStatusFix:
                Change(owner._statusEffectAddon, ref owner._statusEffectFlag);
                break;
            case eAddonEffectType.eAETAddStatus or eAddonEffectType.eAETAddRoleAttrAttack or eAddonEffectType.eAETAddRoleAttrDefense or eAddonEffectType.eAETAddRoleAttrPenetrate:
                if (given)
                    owner.GetRoleStatus().AddStatus(value, durationOverride: 0, unsaved: true, skillOwner: null);
                else
                    owner.GetRoleStatus().RemoveStatus(value, count: 1);
                break;
            case eAddonEffectType.eAETShowMap when given && GameApplication.Instance.GetGameMap() is { IsDark: false } map:
                map.UnmaskAllBlock();
                break;
        }

        void Change(List<uint> list, ref uint flag)
        {
            if (given)
                list.Add(value);
            else
                list.Remove(value);
            flag++;
        }
    }

    static float GetShownValue(RightData data) => data._type is eAddonEffectType.eAETAddRoleAttrAttack or eAddonEffectType.eAETAddRoleAttrDefense or eAddonEffectType.eAETAddRoleAttrPenetrate
        ? float.TryParse(data.strshowvalue, CultureInfo.InvariantCulture, out float shown) ? shown : 0
        : data._value;
}
