using System.Numerics;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>Draws what the hero has seen of the layer, turned like the world: the part around him, or everything.</summary>
public sealed class MiniMap(bool whole = false) : Component, IWidgetPainter
{
    const int ViewRadius = 15; // blocks to each side of the hero
    const int Margin = 3, LeastSpan = 24; // rows of blocks: the margin around what is shown, and the fewest rows shown
    const float Slope = .7071f; // 1/√2, because the map is turned by 45 degrees
    const float BorderWidth = .9f; // blocks; the dark border around what the hero has seen
    const float FindSize = 1.9f, MarkSize = 2.6f, HeroSize = 3.4f; // sizes of the marks, in blocks

    static readonly Colour _fog = Colour.Of(0x1d2340), _floor = Colour.Of(0x849ad3), _wall = Colour.Of(0x2b334e), _packet = Colour.Of(0xffc94a);

    public void Paint(Pen pen, in Brush brush)
    {
        if (GameApplication.Instance.Run is not { } run)
            return;
        var seen = SeenArea(run.Map);
        bool all = whole || seen.Span <= ViewRadius * 3; // a small layer is shown whole
        var (from, to) = all ? ((0, 0), (GameMap.Size - 1, GameMap.Size - 1)) : ((run.At.X - ViewRadius, run.At.Y - ViewRadius), (run.At.X + ViewRadius, run.At.Y + ViewRadius));
        var (centre, span) = all ? seen : (Rotate(run.At.X, run.At.Y), ViewRadius * 3);
        float cell = Math.Min(brush.Place.Width, brush.Place.Height) / (span * Slope);
        var middle = brush.Place.Centre;
        foreach (var step in (ReadOnlySpan<DrawStep>)[DrawStep.Fog, DrawStep.Floor, DrawStep.Finds, DrawStep.Marks])
            for (int x = from.Item1; x <= to.Item1; x++)
                for (int y = from.Item2; y <= to.Item2; y++)
                    if (run.Map.GetGameMapBlock(x, y) is { IsHidden: false } block && !run.Map.IsBlockMask(x, y))
                    {
                        if (step == DrawStep.Fog)
                            Square(At(x, y), 1 + BorderWidth, _fog);
                        else if (step == DrawStep.Floor)
                            Square(At(x, y), 1, block.Cell.Build is 1 or 3 ? _wall : block.Kind == eBFTypeResourcePacket ? _packet : _floor); // 1 is a high wall, 3 a low one
                        else if (step == (block.Kind is eBFTypeDropThing or eBFTypeMoneyBag ? DrawStep.Finds : DrawStep.Marks) && Icon(block) is { } icon)
                            Mark(icon, At(x, y), step == DrawStep.Finds ? FindSize : MarkSize);
                    }
        float beat = (float)(Scene.Clock.RealNow % 1);
        Mark("here", At(run.At.X, run.At.Y), HeroSize, grown: 1 + 2 * beat, alpha: 1 - beat); // a pulse, so that the player finds the hero at a glance
        Mark("pointer", At(run.At.X, run.At.Y), HeroSize);

        Vector2 At(int x, int y) => middle + (Rotate(x, y) - centre) * cell * Slope;
        void Square(Vector2 at, float size, Colour colour) => pen.Quad(new(at.X - cell * Slope * size, at.Y - cell * Slope * size, cell * Slope * size * 2, cell * Slope * size * 2), colour);
        void Mark(string icon, Vector2 at, float size, float grown = 1, float alpha = 1)
        {
            float side = cell * size * grown;
            pen.Icon(icon, new(at.X - side / 2, at.Y - side / 2, side, side), Colour.White.Fade(alpha), size: grown);
        }
    }

    static Vector2 Rotate(int x, int y) => new(y - x, x + y);

    /// <summary>Returns the middle and the size of what the hero has seen.</summary>
    static (Vector2 Centre, float Span) SeenArea(GameMap map)
    {
        Vector2 least = new(float.MaxValue), most = new(float.MinValue);
        for (int x = 0; x < GameMap.Size; x++)
            for (int y = 0; y < GameMap.Size; y++)
                if (!map.IsBlockMask(x, y) && map.GetGameMapBlock(x, y) is { IsHidden: false })
                    (least, most) = (Vector2.Min(least, Rotate(x, y)), Vector2.Max(most, Rotate(x, y)));
        var size = most - least;
        return ((least + most) / 2, Math.Max(LeastSpan, Math.Max(size.X, size.Y) + 2 * Margin));
    }

    static string? Icon(GameMapBlock block) => block switch
    {
        { IsGuarded: true, Kind: eBFTypeMonsterKey } => "key",
        { IsGuarded: true, Kind: eBFTypeMonsterDoor or eBFTypeMonsterBoss } => "crown",
        { IsGuarded: true, Kind: eBFTypeMineMonster } => "mine",
        { IsGuarded: true } => "skull",
        { Kind: eBFTypeChest or eBFTypeSNSChest } => block.IsCleared ? "chestopen" : "chest1",
        { Kind: eBFTypeDropThing } => block.IsCleared ? "jarbroken" : "jar",
        { Cell.Kind: eBFTypeHiddenArea, Kind: eBFTypeNone } => "secret", // a hidden wall that has opened
        { IsCleared: true } => null,
        { Kind: eBFTypeTransformPort } => "down",
        { Kind: eBFTypeSuperResource } => "star",
        { Kind: eBFTypeLockDoor } => "lock",
        { Kind: eBFTypeStatusFlag } => "rune",
        { Kind: eBFTypeSpeedTool } => "swift",
        { Kind: eBFTypeMagicPool } => "a-mp",
        { Kind: eBFTypeMoneyBag } => "coin",
        { Kind: eBFTypeEvent } => "talk",
        { IsTransport: true } => "refresh",
        _ => null,
    };

    enum DrawStep { Fog, Floor, Finds, Marks }
}
