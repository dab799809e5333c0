/*
 * Keeps the rides by id for the whole game; looking up an unknown id gives null.
 */
namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, RideData> _dicRideData = [];

    public RideData? GetRideData(uint id) => _dicRideData.GetValueOrDefault(id);

    [Loads(48, "@ride", "Load ride.txt failed!")]
    bool LoadRides() => RideData.Load(_dicRideData);
}
