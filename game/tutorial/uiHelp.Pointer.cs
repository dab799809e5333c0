using System.Numerics;

namespace Gloamhold;

// Finds the target of a lesson, and places the pointer and the text.
public sealed partial class uiHelp
{
    const int SearchRange = 5; // blocks
    const float PointerDistance = 44, PointerSwing = 9, LowTextY = 300, HighTextY = 830, QuestionTextY = 1010, HeroSpace = 250, SideButtonRange = 270; // units
    const float MinPointerHeight = 1.7f; // world units above the ground; lower things get the pointer at this height, too

    /// <summary>Finds the target of a lesson: a widget or a block of the layer. Returns false if it isn't visible now. Both are null if the lesson has no target.</summary>
    static bool FindTarget(Lesson lesson, out Widget? targetWidget, out GameMapBlock? targetBlock)
    {
        targetWidget = lesson.TargetWindow is { } door ? Windows.ButtonTo(door, from: Windows.Of(lesson.Window))
            : lesson.TargetPath is { } path && Game.Canvas.Find(path) is Widget { Shown: true } shown ? shown : null;
        targetBlock = lesson.TargetBlock != default ? FindBlock(lesson.TargetBlock) : null;
        return targetWidget is not null || targetBlock is not null || (lesson.TargetWindow, lesson.TargetPath, lesson.TargetBlock) == default;
    }

    /// <summary>Returns a block of a kind that the hero sees near him; null if there is none.</summary>
    static GameMapBlock? FindBlock(eBlockFuncType kind)
    {
        if (Game.Run is not { Fight: null, Map: var map, At: var at })
            return null;
        for (int x = at.X - SearchRange; x <= at.X + SearchRange; x++)
            for (int y = at.Y - SearchRange; y <= at.Y + SearchRange; y++)
                if (Math.Abs(x - at.X) + Math.Abs(y - at.Y) is > 0 and <= SearchRange && map.GetGameMapBlock(x, y) is { IsCleared: false, IsHidden: false } block && block.Kind == kind && !map.IsBlockMask(x, y)
                    && (GetTopOnScreen(block) is not { } head || Canvas.Bounds.Has(head)))
                    return block;
        return null;
    }

    /// <summary>Returns the screen position above a thing on the layer; null while the layer isn't drawn.</summary>
    static Vector2? GetTopOnScreen(GameMapBlock block)
    {
        if (HeadBars.WorldCameraOf(Game.Scene) is not { } eye)
            return null;
        var head = eye.ToScreen(GameMap.GetBlockPosition(block.X, block.Y) with { Y = MathF.Max(MinPointerHeight, Game.Run?.View?.TopOf(block) ?? 0) });
        return new(head.X, head.Y);
    }

    /// <summary>Places the pointer beside the target, and the text behind the pointer. On a layer, the middle stays free for the hero.</summary>
    void PlacePointer(Lesson lesson)
    {
        var middle = Canvas.Bounds.Centre;
        float textY = lesson.Window == typeof(uiTip) ? QuestionTextY // above the question
            : Game.Run?.Fight is null && !lesson.KeepsTextAway ? LowTextY : HighTextY;
        if (_targetBlock is not null && GetTopOnScreen(_targetBlock) is { } head)
        {
            PointAt(head, Vector2.UnitY);
            textY = head.Y > middle.Y ? LowTextY : HighTextY;
        }
        else if (_mask.Active)
        {
            var hole = _mask.Hole;
            bool atSide = !lesson.DimsScreen && MathF.Abs(hole.Centre.Y - middle.Y) < SideButtonRange; // at the sides, the buttons are below each other
            var way = atSide ? new Vector2(MathF.Sign(middle.X - hole.Centre.X), 0) : new(0, MathF.Sign(middle.Y - hole.Centre.Y));
            var edge = hole.Centre + way * new Vector2(hole.Width, hole.Height) / 2;
            PointAt(edge, way);
            if (!atSide && !lesson.KeepsTextAway)
                textY = hole.Centre.Y + way.Y * (_mask.Around!.Size.Y / 2 + 2 * PointerDistance + PointerSwing + _says.Size.Y / 2); // from the unscaled size: the target may pulse, but the text must not move
            if (!lesson.DimsScreen)
                textY = MathF.Abs(textY - middle.Y) < HeroSpace ? HighTextY
                    : Math.Clamp(textY, LowTextY, Game.Run?.Fight is null ? HighTextY : float.PositiveInfinity); // above the potions at the bottom, and below the buttons and texts at the top
        }
        _says.WorldPosition = new(middle.X, textY, 0);
    }

    /// <summary>Points at a position from one side, and lets the pointer swing a little.</summary>
    void PointAt(Vector2 at, Vector2 from)
    {
        _pointer.WorldPosition = new(at + from * (PointerDistance + PointerSwing * MathF.Sin((float)(Scene.Clock.RealNow * 6 % MathF.Tau))), 0);
        _pointer.Angles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(from.X, -from.Y)));
    }
}
