namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, RideData> _dicRideData = [];

    public RideData? GetRideData(uint id) => _dicRideData.GetValueOrDefault(id);
}
