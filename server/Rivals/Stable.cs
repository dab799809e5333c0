using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The rides of others. Each has one of a kind from some layer on, and cares for it the better the deeper he comes.</summary>
static class Stable
{
    /// <summary>Stands for all rides of somebody together.</summary>
    public const uint All = 0;

    const int LayersApart = 25; // from one ride to the next
    const float WellKept = 200; // layers after which one can be as good as it gets

    /// <summary>What somebody's rides are worth, or the one of a kind.</summary>
    public static long PowerOf(uint rival, uint layer, uint wanted = All) => layer < Player.RideLayer ? 0
        : DataManager.Instance()._dicRideData.Values.Where(ride => wanted == All || ride._id == wanted).Sum(ride => (long)(ride.BestPower * CareOf(rival, layer, ride)));

    /// <summary>All that he has, as his build tells it.</summary>
    public static JsonArray Of(Contender rival) =>
    [
        .. from ride in DataManager.Instance()._dicRideData.Values
           let care = CareOf(rival.Id, rival.Layer, ride)
           where care > 0
           select new JsonArray([ride._id.Digits(), .. ride._nAttrMax.Select(most => Math.Max(1, (int)(most * care)).Digits())]),
    ];

    /// <summary>How good a ride is, from 0 for none to 1 for one that can't get any better.</summary>
    static float CareOf(uint rival, uint layer, RideData ride)
    {
        float since = (float)layer - Player.RideLayer - (ride._id - 1) * LayersApart;
        return since < 0 ? 0 : .1f + .9f * Math.Min(1, since / WellKept) * Luck.Of(rival, 200 + ride._id);
    }
}
