using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// The look of a race.
public sealed partial class LayerView
{
    const float RaceZoom = .8f; // the player has to see farther than on other layers
    const float RichSize = 1.55f, SwellSeconds = .35f;

    void Watch(Race race, CameraRig rig)
    {
        rig.Zoom = RaceZoom;
        race.Happened += moment =>
        {
            if (moment is RaceMoment.TreasureTaken or RaceMoment.RichesOver)
                ResizePackets(moment == RaceMoment.TreasureTaken);
        };
    }

    /// <summary>Makes all packets larger while they hold more, or small again.</summary>
    void ResizePackets(bool rich)
    {
        foreach (var packet in _things.Values.Where(static thing => thing.Kind == eBFTypeResourcePacket))
            packet.Pivot.ScaleTo(rich ? RichSize : 1, SwellSeconds).Ease(Ease.OutBack);
    }

    static void PlaceTreasure(ModelPlacer things, int x, int y)
    {
        things.PlaceObject("chest", x, y, yaw: 45, size: 1.7f, ChestTint(eChestType.eChestGold));
        things.Glow("ring-gilded", GameMap.GetBlockPosition(x, y), Colour.White, size: 1.3f);
    }
}
