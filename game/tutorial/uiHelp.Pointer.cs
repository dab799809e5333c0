using System.Numerics;

namespace Gloamhold;

// What a lesson is about, and where its pointer and its words stand.
public sealed partial class uiHelp
{
    const int Sight = 5; // steps
    const float Tip = 44, Bob = 9, Low = 300, High = 830, Question = 1010, HerosRoom = 250, Column = 270; // units
    const float Head = 1.7f; // over the ground of the layer, or higher

    /// <summary>What a lesson points at: a part of a window, or a block of the layer. Both are null if it has nothing to point at; the answer is false if that isn't there now.</summary>
    static bool Find(Lesson lesson, out Widget? part, out GameMapBlock? thing)
    {
        part = lesson.Door is { } door ? Windows.WayTo(door, from: Windows.Of(lesson.Place))
            : lesson.Part is { } path && Game.Canvas.Find(path) is Widget { Shown: true } shown ? shown : null;
        thing = lesson.Thing != default ? Look(lesson.Thing) : null;
        return part is not null || thing is not null || (lesson.Door, lesson.Part, lesson.Thing) == default;
    }

    /// <summary>The first of a kind that he sees near him.</summary>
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

    /// <summary>Where something on the layer ends at the top in the picture; null while there is no picture of it.</summary>
    static Vector2? HeadOf(GameMapBlock thing)
    {
        if (HeadBars.EyeOf(Game.Scene) is not { } eye)
            return null;
        var head = eye.ToScreen(GameMap.GetBlockPosition(thing.X, thing.Y) with { Y = MathF.Max(Head, Game.Run?.View?.TopOf(thing) ?? 0) });
        return new(head.X, head.Y);
    }

    /// <summary>Keeps to what it is about: the pointer beside it, and the words beyond that. On a layer they leave the middle to the hero.</summary>
    void Point(Lesson lesson)
    {
        var middle = Canvas.Whole.Centre;
        float words = lesson.Place == typeof(uiTip) ? Question // over it
            : Game.Run?.Fight is null && !lesson.Apart ? Low : High;
        if (_thing is not null && HeadOf(_thing) is { } head)
        {
            Aim(head, Vector2.UnitY);
            words = head.Y > middle.Y ? Low : High;
        }
        else if (_mask.Active)
        {
            var hole = _mask.Hole;
            bool atSide = !lesson.Dims && MathF.Abs(hole.Centre.Y - middle.Y) < Column; // there stands one button below the other
            var way = atSide ? new Vector2(MathF.Sign(middle.X - hole.Centre.X), 0) : new(0, MathF.Sign(middle.Y - hole.Centre.Y));
            var edge = hole.Centre + way * new Vector2(hole.Width, hole.Height) / 2;
            Aim(edge, way);
            if (!atSide && !lesson.Apart)
                words = hole.Centre.Y + way.Y * (_mask.Around!.Size.Y / 2 + 2 * Tip + Bob + _says.Size.Y / 2); // it may beat like a heart: they stand still
            if (!lesson.Dims)
                words = MathF.Abs(words - middle.Y) < HerosRoom ? High
                    : Math.Clamp(words, Low, Game.Run?.Fight is null ? High : float.PositiveInfinity); // above the potions, and below what he reads and presses at the top
        }
        _says.WorldPosition = new(middle.X, words, 0);
    }

    /// <summary>Lets the pointer come from a side, and move a little.</summary>
    void Aim(Vector2 at, Vector2 from)
    {
        _pointer.WorldPosition = new(at + from * (Tip + Bob * MathF.Sin((float)(Scene.Clock.RealNow * 6 % MathF.Tau))), 0);
        _pointer.Angles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(from.X, -from.Y)));
    }
}
