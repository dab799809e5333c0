using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The rides of rivals. A rival gets each ride at a certain layer, and it improves with every layer after that.</summary>
static class Stable
{
    /// <summary>The ride id that stands for all rides together.</summary>
    public const uint All = 0;

    const int LayersApart = 25;
    const float WellKept = 200; // layers after which a ride can have its maximum power

    /// <summary>Returns the power of one of a rival's rides, or of all together.</summary>
    public static long PowerOf(uint rival, uint layer, uint wanted = All) => layer < Player.RideLayer ? 0
        : DataManager.Instance()._dicRideData.Values.Where(ride => wanted == All || ride._id == wanted).Sum(ride => (long)(ride.BestPower * CareOf(rival, layer, ride)));

    /// <summary>Returns all rides of a rival, in the format of his build.</summary>
    public static JsonArray Of(Contender rival) =>
    [
        .. from ride in DataManager.Instance()._dicRideData.Values
           let care = CareOf(rival.Id, rival.Layer, ride)
           where care > 0
           select new JsonArray([ride._id.Digits(), .. ride._nAttrMax.Select(most => Math.Max(1, (int)(most * care)).Digits())]),
    ];

    /// <summary>Returns the quality of a rival's ride, from 0 if he has none to 1 for the maximum.</summary>
    static float CareOf(uint rival, uint layer, RideData ride)
    {
        float since = (float)layer - Player.RideLayer - (ride._id - 1) * LayersApart;
        return since < 0 ? 0 : .1f + .9f * Math.Min(1, since / WellKept) * Luck.Of(rival, 200 + ride._id);
    }
}
