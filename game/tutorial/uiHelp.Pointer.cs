using System.Numerics;

namespace Gloamhold;

// Finds the target of a lesson, and places the pointer and the text.
public sealed partial class uiHelp
{
    const int Sight = 5; // blocks
    const float Tip = 44, Bob = 9, Low = 300, High = 830, Question = 1010, HerosRoom = 250, Column = 270; // units
    const float Head = 1.7f; // world units above the ground; lower things get the pointer at this height, too

    /// <summary>Finds the target of a lesson: a widget or a block of the layer. Returns false if it isn't visible now. Both are null if the lesson has no target.</summary>
    static bool Find(Lesson lesson, out Widget? part, out GameMapBlock? thing)
    {
        part = lesson.Door is { } door ? Windows.WayTo(door, from: Windows.Of(lesson.Place))
            : lesson.Part is { } path && Game.Canvas.Find(path) is Widget { Shown: true } shown ? shown : null;
        thing = lesson.Thing != default ? Look(lesson.Thing) : null;
        return part is not null || thing is not null || (lesson.Door, lesson.Part, lesson.Thing) == default;
    }

    /// <summary>Returns a block of a kind that the hero sees near him; null if there is none.</summary>
    static GameMapBlock? Look(eBlockFuncType kind)
    {
        if (Game.Run is not { Fight: null, Map: var map, At: var at })
            return null;
        for (int x = at.X - Sight; x <= at.X + Sight; x++)
            for (int y = at.Y - Sight; y <= at.Y + Sight; y++)
                if (Math.Abs(x - at.X) + Math.Abs(y - at.Y) is > 0 and <= Sight && map.GetGameMapBlock(x, y) is { IsCleared: false, IsHidden: false } block && block.Kind == kind && !map.IsBlockMask(x, y)
                    && (HeadOf(block) is not { } head || Canvas.Whole.Has(head)))
                    return block;
        return null;
    }

    /// <summary>Returns the screen position above a thing on the layer; null while the layer isn't drawn.</summary>
    static Vector2? HeadOf(GameMapBlock thing)
    {
        if (HeadBars.EyeOf(Game.Scene) is not { } eye)
            return null;
        var head = eye.ToScreen(GameMap.GetBlockPosition(thing.X, thing.Y) with { Y = MathF.Max(Head, Game.Run?.View?.TopOf(thing) ?? 0) });
        return new(head.X, head.Y);
    }

    /// <summary>Places the pointer beside the target, and the text behind the pointer. On a layer, the middle stays free for the hero.</summary>
    void Point(Lesson lesson)
    {
        var middle = Canvas.Whole.Centre;
        float words = lesson.Place == typeof(uiTip) ? Question // above the question
            : Game.Run?.Fight is null && !lesson.Apart ? Low : High;
        if (_thing is not null && HeadOf(_thing) is { } head)
        {
            Aim(head, Vector2.UnitY);
            words = head.Y > middle.Y ? Low : High;
        }
        else if (_mask.Active)
        {
            var hole = _mask.Hole;
            bool atSide = !lesson.Dims && MathF.Abs(hole.Centre.Y - middle.Y) < Column; // at the sides, the buttons are below each other
            var way = atSide ? new Vector2(MathF.Sign(middle.X - hole.Centre.X), 0) : new(0, MathF.Sign(middle.Y - hole.Centre.Y));
            var edge = hole.Centre + way * new Vector2(hole.Width, hole.Height) / 2;
            Aim(edge, way);
            if (!atSide && !lesson.Apart)
                words = hole.Centre.Y + way.Y * (_mask.Around!.Size.Y / 2 + 2 * Tip + Bob + _says.Size.Y / 2); // from the unscaled size: the target may pulse, but the text must not move
            if (!lesson.Dims)
                words = MathF.Abs(words - middle.Y) < HerosRoom ? High
                    : Math.Clamp(words, Low, Game.Run?.Fight is null ? High : float.PositiveInfinity); // above the potions at the bottom, and below the buttons and texts at the top
        }
        _says.WorldPosition = new(middle.X, words, 0);
    }

    /// <summary>Points at a position from one side, and lets the pointer swing a little.</summary>
    void Aim(Vector2 at, Vector2 from)
    {
        _pointer.WorldPosition = new(at + from * (Tip + Bob * MathF.Sin((float)(Scene.Clock.RealNow * 6 % MathF.Tau))), 0);
        _pointer.Angles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(from.X, -from.Y)));
    }
}
