using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A ride that a hero owns. All his rides give him attributes; only the mounted one gives its advantages too.</summary>
public sealed partial class Ride(IPlayer owner)
{
    public readonly RandomData._INT[] _attr = new RandomData._INT[RideData.AttributeCount];

    /// <summary>True if the values have changed since the server last got them.</summary>
    public bool _attrChanged;

    public uint _id { get; private set; }

    public RideData _data { get; private set; } = null!;

    /// <summary>Makes this the ride with the given id, and draws the values that are still 0. Returns false if the id is unknown.</summary>
    public bool Initialize(uint id)
    {
        if (DataManager.Instance().GetRideData(id) is not { } data)
            return false;
        (_id, _data) = (id, data);
        for (int i = 0; i < _attr.Length; i++)
            if (_attr[i].data == 0)
            {
                _attr[i].data = GameApplication.Instance.GetRandom().Whole(data._init[i].Least, data._init[i].Most);
                _attrChanged = true;
            }
        return true;
    }

    public void Mount()
    {
        foreach (uint right in _data._uRight)
            owner.GetRoleRight().AddRight(right, _eRightEvent.Temple);
    }

    public void Unmount()
    {
        foreach (uint right in _data._uRight)
            owner.GetRoleRight().DelRight(right);
    }

    public RoleAttr GetRoleAttr() => AttributesFrom(i => _attr[i].data);

    public uint GetFightVal() => IPlayer.CalaculateFightValue(GetRoleAttr(), bEquipment: false);

    /// <summary>Returns the ride's power as a share of its highest possible power.</summary>
    public float GetFightRate() => GetFightVal() / MathF.Max(1, _data.BestPower);

    /// <summary>Returns the growth step of the ride, from 0 to 3.</summary>
    public int GetCurStep()
    {
        float rate = GetFightRate();
        return _data._fGrow.Count(step => step < rate);
    }

    public JsonArray PackJsonData() =>
        [_id.ToJsonText(), .. _attr.Select(static value => value.data.ToJsonText()), _attrChanged ? "1" : "0", .. (PendingChanges ?? []).Select(static change => change.ToJsonText())];

    /// <summary>Reads a saved ride. Returns false if its id is unknown.</summary>
    public bool UnpackFromJsonData(JsonNode data)
    {
        if (data is not JsonArray { Count: > 0 } list)
            return false;
        for (int i = 0; i < _attr.Length; i++)
            _attr[i].data = Math.Max(0, list.ElementAtOrDefault(i + 1).As(0));
        _attrChanged = list.ElementAtOrDefault(_attr.Length + 1).As(0) == 1;
        PendingChanges = list.Count == 2 + 2 * _attr.Length ? [.. list.TakeLast(_attr.Length).Select(static change => change.As(0))] : null;
        if (!Initialize(list[0].As(0u)))
            return false;
        for (int i = 0; i < _attr.Length; i++)
            if (_attr[i].data > _data._nAttrMax[i])
                (_attr[i].data, _attrChanged) = (_data._nAttrMax[i], true);
        return true;
    }

    RoleAttr AttributesFrom(Func<int, int> value) => _data.AttributesFrom(value);
}
