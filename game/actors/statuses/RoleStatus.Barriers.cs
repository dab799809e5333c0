using System.Text.Json.Nodes;
using static Gloamhold.eStatusType;

namespace Gloamhold;

public sealed partial class RoleStatus
{
    /// <summary>The mana that a mana shield costs for each point of damage; 0 without a shield.</summary>
    public float GetMpShieldRate()
    {
        float rate = 0;
        foreach (var status in _arrStatusList)
            if (status._data._uType == eStatusTypeMpShield)
                rate += status._fMpShieldVal;
        return rate;
    }

    /// <summary>Returns what is left of a loss of health after the barriers against everything and the mana shield.</summary>
    public long OnDecHp(long hp)
    {
        hp = OnDecHp(hp, eStatusTypeMagicProtected);
        if (hp >= 0 || GetMpShieldRate() is not (> 0 and var rate))
            return hp;
        long cost = (long)(rate * -hp);
        int mana = owner.GetMp();
        owner.AddMp((int)-Math.Min(cost, mana));
        return cost <= mana ? 0 : hp + (long)(mana / rate);
    }

    /// <summary>Returns what is left of a loss of health after the barriers of one type. The newest absorbs first; one that breaks can have a final effect.</summary>
    public long OnDecHp(long hp, eStatusType type)
    {
        if (hp == 0 || IsGodStatus())
            return 0;
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
        {
            if (i >= _arrStatusList.Count || _arrStatusList[i] is not { _bDestoryFlag: false } barrier || barrier._data._uType != type)
                continue;
            long taken = Math.Min(-hp, barrier._nMagicProtectedVal);
            hp += taken;
            barrier._nMagicProtectedVal -= taken;
            if (barrier._nMagicProtectedVal > 0)
                continue;
            barrier._bDestoryFlag = true;
            barrier.Finish(barrier._data._uUnnatureFihish, barrier._data._strUnnatrueFinish, natural: false);
        }
        return hp;
    }

    /// <summary>Returns the statuses to save. Those that end with the current fight are left out, because the fight is not saved.</summary>
    public JsonArray PackJsonData()
    {
        return [.. _arrStatusList.Where(Lasts).Select(static status => status.PackJsonData())];

        bool Lasts(Status status) => !status._templeStatus && !(owner._bFightingStatus && (status._data._uRemoveConditionFlag & eStatusRemoveCondition.eSRCLeaveFight) != 0);
    }

    public void UnpackFromJsonData(JsonNode? data)
    {
        foreach (var one in data.Entries("_statusamount", "_status"))
        {
            var status = new Status(owner, null);
            if (status.UnpackFromJsonData(one))
                _arrStatusList.Add(status);
        }
        OnListChanged();
    }
}
