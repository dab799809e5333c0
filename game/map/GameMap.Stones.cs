using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// What stones do to the one who stands on a layer, and to those beside him.
public sealed partial class GameMap
{
    const int Far = 5;
    const string Magic = "chuansong2"; // a carrier sounds otherwise

    /// <summary>Takes him to some free floor that lies far from a place. False if there is none.</summary>
    public bool RandomTransport((int X, int Y) from)
    {
        var places = Blocks.Where(block => Math.Abs(block.X - from.X) > Far && Math.Abs(block.Y - from.Y) > Far
            && block is { Kind: eBFTypeNone, IsOpen: true, Cell.IsRefuge: true } && GetFuncMainBlock(block.X, block.Y) is null).ToArray();
        if (places.Length == 0)
            return false;
        Carry(places[Dice.Whole(0, places.Length)], Magic);
        return true;
    }

    /// <summary>Takes him near to where he came in.</summary>
    public void TransportNearEnter() => Carry(Blocks.FirstOrDefault(static block => block.Kind == eBFTypeTransportNearEnter) ?? GetGameMapBlock(Start.X, Start.Y)!, Magic);

    /// <summary>Sends the ordinary monsters around a place home; the hero gets what their leader would have left. False if there are none.</summary>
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
            Sound("stoneitem", block);
        }
        return sent.Length > 0;
    }
}
