using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Where the eye looks: at the hero, but near the layer's edge rather at the floor before him than into the deep behind him.</summary>
sealed class Outlook
{
    const float Edge = 4; // blocks from the edge in which the eye lags behind him
    const float MostAside = 1.6f, MostAhead = 3.4f, MostBack = 2.4f; // blocks that he may stand off the middle, so that nothing of the interface covers him

    static readonly Vector2 _ahead = Vector2.Normalize(new(-1, -1)), _aside = Vector2.Normalize(new(-1, 1)); // up and right on the screen

    readonly Vector2 _least, _most;

    public Outlook(GameMap map)
    {
        var floor = map.Blocks.Where(static block => block is { IsHidden: false, Cell.Build: not 1 }).Select(static block => new Vector2(block.X, block.Y)).ToArray();
        var (from, to) = (floor.Aggregate(Vector2.Min), floor.Aggregate(Vector2.Max));
        var middle = (from + to) / 2;
        (_least, _most) = (Vector2.Min(from + new Vector2(Edge), middle), Vector2.Max(to - new Vector2(Edge), middle));
    }

    /// <summary>What the eye looks at while he stands at a place.</summary>
    public Vector3 From(Vector3 hero)
    {
        var at = new Vector2(hero.X, hero.Z) / BlockLayer.BlockSize - new Vector2(.5f);
        var off = Vector2.Clamp(at, _least, _most) - at;
        off = _ahead * Math.Clamp(Vector2.Dot(off, _ahead), -MostBack, MostAhead) + _aside * Math.Clamp(Vector2.Dot(off, _aside), -MostAside, MostAside);
        return hero + new Vector3(off.X, 0, off.Y) * BlockLayer.BlockSize;
    }
}
