namespace Gloamhold;

// How a ride grows: tempering changes all its values a little, mostly for the better.
public sealed partial class Ride
{
    /// <summary>Returns the price of tempering the ride in the ordinary or the better way. The id is 0 if that can't improve the ride any more.</summary>
    public (uint Id, uint Amount) GetUpgradeCost(bool pro)
    {
        float rate = GetFightRate();
        var band = (pro ? _data._CostPro : _data._Cost).FirstOrDefault(band => band.Contains(rate));
        return ((uint)band.First, DataManager.Instance().PriceFor((uint)Math.Max(0, band.Second), pro ? eAddonEffectType.eAETRideUpgradeProCost : eAddonEffectType.eAETRideUpgradeCost));
    }

    /// <summary>The changes drawn by the last tempering, until the player accepts or rejects them; null if there are none.</summary>
    public int[]? PendingChanges { get; set; }

    /// <summary>Draws the changes for one tempering. Values stay between 0 and their maximum.</summary>
    public int[] DrawChanges(bool pro)
    {
        float rate = GetFightRate();
        return [.. (pro ? _data._UpgradeAttrPro : _data._UpgradeAttr).Select((bands, i) =>
        {
            var band = Array.Find(bands, band => band.Contains(rate)) is { To: > 0 } fits ? fits : bands[^1];
            return Math.Clamp(GameApplication.Instance.GetRandom().Whole(band.First, band.Second), -_attr[i].data, _data._nAttrMax[i] - _attr[i].data);
        })];
    }

    /// <summary>Returns the power that the ride would gain by these changes.</summary>
    public long GetGain(int[] changes) => IPlayer.CalaculateFightValue(AttributesFrom(i => _attr[i].data + changes[i]), bEquipment: false) - (long)GetFightVal();

    public void ApplyChanges(int[] changes)
    {
        for (int i = 0; i < _attr.Length; i++)
            _attr[i].data += changes[i];
        _attrChanged = true;
    }

    /// <summary>How full the growth bar is, from 0 to 1. Each growth step has an equal part of it.</summary>
    public float Growth
    {
        get
        {
            float rate = GetFightRate(), before = 0, fill = 0;
            foreach (float step in _data._fGrow)
            {
                if (rate <= step)
                    return fill + (rate - before) / (step - before) / _data._fGrow.Length;
                (before, fill) = (step, fill + 1f / _data._fGrow.Length);
            }
            return 1;
        }
    }

    /// <summary>True if the ride has grown enough to become the next one, and the hero lacks that one.</summary>
    public bool CanStepUp() => _data._uStepUpID != 0 && GetCurStep() >= _data._uStepLevel && !owner._dicRide.ContainsKey(_data._uStepUpID);
}
