namespace Gloamhold;

/// <summary>Tempers a ride. Changes that would lower a value wait for the player's decision.</summary>
public sealed class RideCare(Player hero, Ride ride)
{
    public Ride Ride => ride;

    /// <inheritdoc cref="Ride.Drawn"/>
    public int[]? Drawn { get => ride.Drawn; private set => ride.Drawn = value; }

    /// <summary>The changes applied last, and the power that the ride has gained by them.</summary>
    public (int[] Values, long Gain) Changes { get; private set; } = (new int[RideData.Attributes], 0);

    /// <summary>Tempers the ride once. Returns false if that is impossible or the hero can't pay.</summary>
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
