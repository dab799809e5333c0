namespace Gloamhold;

/// <summary>Tempers a ride. Changes that would lower a value wait for the player's decision.</summary>
public sealed class RideCare(Player hero, Ride ride)
{
    public Ride Ride => ride;

    /// <inheritdoc cref="Ride.PendingChanges"/>
    public int[]? PendingChanges { get => ride.PendingChanges; private set => ride.PendingChanges = value; }

    /// <summary>The changes applied last, and the power that the ride has gained by them.</summary>
    public (int[] Values, long Gain) LastChanges { get; private set; } = (new int[RideData.AttributeCount], 0);

    /// <summary>Tempers the ride once. Returns false if that is impossible or the hero can't pay.</summary>
    public bool Temper(bool pro)
    {
        var (id, price) = ride.GetUpgradeCost(pro);
        if (PendingChanges is not null || id == 0 || !hero.Pay(id, price, nameof(RideCare)))
            return false;
        PendingChanges = ride.DrawChanges(pro);
        if (!Array.Exists(PendingChanges, static change => change < 0))
            Decide(takesNew: true);
        return true;
    }

    public void Decide(bool takesNew)
    {
        LastChanges = (new int[RideData.AttributeCount], 0);
        if (PendingChanges is { } drawn && takesNew)
        {
            LastChanges = (drawn, ride.GetGain(drawn));
            ride.ApplyChanges(drawn);
            hero.CalaculatePlayerAttr();
        }
        PendingChanges = null;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Gives the hero the next ride; he keeps this one too. Returns false if that is impossible or he can't pay.</summary>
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
