namespace Gloamhold;

// How it grows: each time it is cared for, all its values change a little, mostly for the better.
public sealed partial class Ride
{
    /// <summary>The price of caring for it, by the ordinary way or the better one; an id of 0 means that it can't get any better so.</summary>
    public (uint Id, uint Amount) GetUpgradeCost(bool pro)
    {
        float rate = GetFightRate();
        var band = (pro ? _data._CostPro : _data._Cost).FirstOrDefault(band => band.Holds(rate));
        return ((uint)band.First, DataManager.Instance().PriceFor((uint)Math.Max(0, band.Second), pro ? eAddonEffectType.eAETRideUpgradeProCost : eAddonEffectType.eAETRideUpgradeCost));
    }

    /// <summary>How its values would change, while that waits for a decision.</summary>
    public int[]? Drawn { get; set; }

    /// <summary>Draws how its values would change. None leaves what it can be.</summary>
    public int[] DrawChanges(bool pro)
    {
        float rate = GetFightRate();
        return [.. (pro ? _data._UpgradeAttrPro : _data._UpgradeAttr).Select((bands, i) =>
        {
            var band = Array.Find(bands, band => band.Holds(rate)) is { To: > 0 } fits ? fits : bands[^1];
            return Math.Clamp(GameApplication.Instance.GetRandom().Whole(band.First, band.Second), -_attr[i].data, _data._nAttrMax[i] - _attr[i].data);
        })];
    }

    /// <summary>By how much that would make it stronger.</summary>
    public long GetGain(int[] changes) => IPlayer.CalaculateFightValue(Attributes(i => _attr[i].data + changes[i]), false) - (long)GetFightVal();

    public void Change(int[] changes)
    {
        for (int i = 0; i < _attr.Length; i++)
            _attr[i].data += changes[i];
        _attrChanged = true;
    }

    /// <summary>How far the bar of its growth is filled: each step takes the same room.</summary>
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

    /// <summary>It has grown enough to become another one, which he doesn't have yet.</summary>
    public bool CanStepUp() => _data._uStepUpID != 0 && GetCurStep() >= _data._uStepLevel && !owner._dicRide.ContainsKey(_data._uStepUpID);
}
