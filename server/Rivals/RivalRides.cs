using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The rides of rivals. A rival gets each ride at a certain layer, and it improves with every layer after that.</summary>
static class RivalRides
{
    /// <summary>The ride id that stands for all rides together.</summary>
    public const uint AllRides = 0;

    const int LayersPerRide = 25;
    const float LayersToMaximum = 200; // layers after which a ride can have its maximum power

    public static long PowerOf(uint rival, uint layer, uint wanted = AllRides) => layer < Player.RideLayer ? 0
        : DataManager.Instance()._dicRideData.Values.Where(ride => wanted == AllRides || ride._id == wanted).Sum(ride => (long)(ride.BestPower * QualityOf(rival, layer, ride)));

    /// <summary>Returns all rides of a rival, in the format of his build.</summary>
    public static JsonArray Of(Contender rival) =>
    [
        .. from ride in DataManager.Instance()._dicRideData.Values
           let quality = QualityOf(rival.Id, rival.Layer, ride)
           where quality > 0
           select new JsonArray([ride._id.ToJsonText(), .. ride._nAttrMax.Select(most => Math.Max(1, (int)(most * quality)).ToJsonText())]),
    ];

    /// <summary>Returns the quality of a rival's ride, from 0 if he has none to 1 for the maximum.</summary>
    static float QualityOf(uint rival, uint layer, RideData ride)
    {
        float since = (float)layer - Player.RideLayer - (ride._id - 1) * LayersPerRide;
        return since < 0 ? 0 : .1f + .9f * Math.Min(1, since / LayersToMaximum) * FixedRandom.Of(rival, 200 + ride._id);
    }
}
