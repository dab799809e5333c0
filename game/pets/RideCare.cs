namespace Gloamhold;

/// <summary>A ride that is cared for. What would make it worse somewhere waits until the player has decided.</summary>
public sealed class RideCare(Player hero, Ride ride)
{
    public Ride Ride => ride;

    /// <inheritdoc cref="Ride.Drawn"/>
    public int[]? Drawn { get => ride.Drawn; private set => ride.Drawn = value; }

    /// <summary>What has changed last, and by how much that has made it stronger.</summary>
    public (int[] Values, long Gain) Changes { get; private set; } = (new int[RideData.Attributes], 0);

    /// <summary>Cares for it once. False if what that costs is missing, or nothing is left to gain.</summary>
    public bool Care(bool pro)
    {
        var (id, price) = ride.GetUpgradeCost(pro);
        if (Drawn is not null || id == 0 || !hero.Pay(id, price, nameof(RideCare)))
            return false;
        Drawn = ride.DrawChanges(pro);
        if (!Array.Exists(Drawn, static change => change < 0))
            Decide(takesNew: true);
        return true;
    }

    public void Decide(bool takesNew)
    {
        Changes = (new int[RideData.Attributes], 0);
        if (Drawn is { } drawn && takesNew)
        {
            Changes = (drawn, ride.GetGain(drawn));
            ride.Change(drawn);
            hero.CalaculatePlayerAttr();
        }
        Drawn = null;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Lets it become another one. It stays, too. False if what that costs is missing.</summary>
    public bool StepUp()
    {
        var data = ride._data;
        if (!ride.CanStepUp() || !hero.Pay(data._uStepItem, data._nStepItemCount, nameof(StepUp)))
            return false;
        hero.OnGetRide(data._uStepUpID);
        hero.CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
        return true;
    }
}
