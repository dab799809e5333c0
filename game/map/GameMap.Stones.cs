using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// Stones that teleport the hero, or send monsters away.
public sealed partial class GameMap
{
    const int MinTeleportDistance = 5;
    const string TeleportSound = "chuansong2"; // transports have another sound

    /// <summary>Teleports the hero to random free floor far from a block. False if there is none.</summary>
    public bool RandomTransport((int X, int Y) from)
    {
        var places = Blocks.Where(block => Math.Abs(block.X - from.X) > MinTeleportDistance && Math.Abs(block.Y - from.Y) > MinTeleportDistance
            && block is { Kind: eBFTypeNone, IsOpen: true, Cell.IsRefuge: true } && GetFuncMainBlock(block.X, block.Y) is null).ToArray();
        if (places.Length == 0)
            return false;
        Teleport(places[Dice.Whole(0, places.Length)], TeleportSound);
        return true;
    }

    /// <summary>Teleports the hero near the layer's start.</summary>
    public void TransportNearEnter() => Teleport(Blocks.FirstOrDefault(static block => block.Kind == eBFTypeTransportNearEnter) ?? GetGameMapBlock(Start.X, Start.Y)!, TeleportSound);

    /// <summary>Removes the common monsters around a block. The hero gets the loot of their leaders. False if there are none.</summary>
    public bool FollowStone(Player hero, (int X, int Y) at)
    {
        var sent = (from x in Enumerable.Range(at.X - 1, 3)
                    from y in Enumerable.Range(at.Y - 1, 3)
                    let block = GetGameMapBlock(x, y)
                    let owner = block is { IsOpen: true } ? GetFuncMainBlock(x, y) : block
                    where owner is { Kind: eBFTypeMonsterNormal, IsGuarded: true }
                    select owner).Distinct().ToArray();
        foreach (var block in sent)
        {
            Defeat(hero, block);
            OnBeaten(hero, block);
            PlaySound("stoneitem", block);
        }
        return sent.Length > 0;
    }
}
