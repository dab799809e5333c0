using System.Numerics;

namespace Gloamhold;

/// <summary>The point at which the camera looks: the hero, shifted to where there is more floor. At the edge of a layer, less of the picture is dark then.</summary>
sealed class CameraFocus(GameMap map)
{
    const int FloorRadius = 9; // blocks around the hero that count, the nearest ones most
    const float ShiftStrength = 2.2f; // with more, the picture would move backwards while the hero walks to an edge
    const float MostAside = 1.6f, MostAhead = 2.2f, MostBack = 3.6f; // blocks; farther off the middle, the interface would cover the hero

    static readonly Vector2 _ahead = Vector2.Normalize(new(-1, -1)), _aside = Vector2.Normalize(new(-1, 1)); // up and right on the screen

    Vector3 _hero, _aim;

    public Vector3 GetFocus(Vector3 hero)
    {
        if (hero != _hero)
            (_hero, _aim) = (hero, hero + GetShift(hero));
        return _aim;
    }

    /// <summary>The shift from the hero towards most of the floor around him.</summary>
    Vector3 GetShift(Vector3 hero)
    {
        var at = new Vector2(hero.X, hero.Z) / BlockLayer.BlockSize - new Vector2(.5f);
        var (floor, totalWeight) = (Vector2.Zero, 0f);
        var (middleX, middleY) = ((int)MathF.Round(at.X), (int)MathF.Round(at.Y));
        for (int x = middleX - FloorRadius; x <= middleX + FloorRadius; x++)
            for (int y = middleY - FloorRadius; y <= middleY + FloorRadius; y++)
            {
                var way = new Vector2(x, y) - at;
                float weight = 1 - way.LengthSquared() / (FloorRadius * FloorRadius);
                if (weight <= 0)
                    continue;
                totalWeight += weight;
                if (map.GetGameMapBlock(x, y) is { IsHidden: false, Cell.Build: not 1 }) // anything but a high wall
                    floor += way * weight;
            }
        var shift = floor / totalWeight * ShiftStrength;
        shift = _ahead * Math.Clamp(Vector2.Dot(shift, _ahead), -MostBack, MostAhead) + _aside * Math.Clamp(Vector2.Dot(shift, _aside), -MostAside, MostAside);
        return new Vector3(shift.X, 0, shift.Y) * BlockLayer.BlockSize;
    }
}
