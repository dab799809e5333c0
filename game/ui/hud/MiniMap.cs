using System.Numerics;
using Gloamhold.Engine;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>What the hero has seen of the layer around him, turned as the world is.</summary>
public sealed class MiniMap : Component, IPaintsItself
{
    const int Reach = 15; // blocks that are shown to each side
    const float Slope = .7071f;

    static readonly Colour _floor = Colour.Of(0x849ad3), _wall = Colour.Of(0x2b334e);

    public void Paint(Pen pen, in Brush brush)
    {
        if (GameApplication.Instance.Run is not { } run)
            return;
        float cell = brush.Place.Width / (2 * Reach * Slope * 1.5f);
        var middle = brush.Place.Centre;
        foreach (bool marks in (ReadOnlySpan<bool>)[false, true])
            for (int x = run.At.X - Reach; x <= run.At.X + Reach; x++)
                for (int y = run.At.Y - Reach; y <= run.At.Y + Reach; y++)
                    if (run.Map.GetGameMapBlock(x, y) is { IsHidden: false } block && !run.Map.IsBlockMask(x, y))
                    {
                        var at = middle + new Vector2(y - run.At.Y - (x - run.At.X), x - run.At.X + (y - run.At.Y)) * cell * Slope;
                        if (!marks)
                            Square(at, block.Cell.Build is 1 or 3 ? _wall : _floor);
                        else if (Icon(block) is { } icon)
                            Mark(icon, at, 2.6f);
                    }
        Mark("pointer", middle, 3.4f);

        void Square(Vector2 at, Colour colour) => pen.Quad(new(at.X - cell * Slope, at.Y - cell * Slope, cell * Slope * 2, cell * Slope * 2), colour);
        void Mark(string icon, Vector2 at, float size) => pen.Icon(icon, new(at.X - cell * size / 2, at.Y - cell * size / 2, cell * size, cell * size), Colour.White);
    }

    static string? Icon(GameMapBlock block) => block switch
    {
        { IsGuarded: true } => "skull",
        { IsCleared: true } => null,
        { Kind: eBFTypeChest or eBFTypeSNSChest } => "chest1",
        { Kind: eBFTypeTransformPort } => "down",
        { Kind: eBFTypeLockDoor } => "lock",
        _ => null,
    };
}
