using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Collects the pictures of all effects that a camera sees, so that one call can draw them.</summary>
sealed class EffectBrush
{
    /// <summary>The largest number of quads that 16-bit indices allow.</summary>
    public const int MaxQuads = ushort.MaxValue / 4;

    const float MaxShift = 1; // world units; light that is moved further towards the camera would hide figures in front of it

    EffectCorner[] _corners = new EffectCorner[1024 * 4];

    public int Quads { get; private set; }

    public ReadOnlySpan<EffectCorner> Corners => _corners.AsSpan(0, Quads * 4);

    /// <summary>The position and directions of the camera in the world.</summary>
    public Vector3 Eye { get; private set; }
    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }

    /// <summary>How visible all further pictures are, from 0 to 1.</summary>
    public float Strength { get; set; } = 1;

    public void Begin(Vector3 eye, Vector3 right, Vector3 up) => (Eye, Right, Up, Quads) = (eye, right, up, 0);

    /// <summary>Returns a point nearer to the camera. It looks the same, but the floor or other things around it don't hide it.</summary>
    public Vector3 MoveNearer(Vector3 point) => Vector3.Lerp(point, Eye, .15f);

    /// <summary>Adds a picture that faces the camera, turned by some radians. Light is moved towards the camera, so that the floor does not cut it off.</summary>
    /// <param name="half">Half the width and height.</param>
    /// <param name="covers">True if the picture covers things behind it; false if its light is added to theirs.</param>
    public void Facing(EffectPicture picture, Vector3 middle, Vector2 half, float turn, Colour colour, bool covers)
    {
        var (sin, cos) = MathF.SinCos(turn);
        float nearer = covers ? 0 : MathF.Min(MaxShift, MathF.Max(half.X, half.Y)) / Vector3.Distance(Eye, middle);
        half *= 1 - nearer;
        Add(picture, Vector3.Lerp(middle, Eye, nearer), (Right * cos + Up * sin) * half.X, (Up * cos - Right * sin) * half.Y, colour, covers);
    }

    /// <summary>Adds a picture that lies on the ground.</summary>
    public void Flat(EffectPicture picture, Vector3 middle, Vector2 half, float turn, Colour colour, bool covers)
    {
        var (sin, cos) = MathF.SinCos(turn);
        Add(picture, middle, new Vector3(cos, 0, -sin) * half.X, new Vector3(sin, 0, cos) * half.Y, colour, covers);
    }

    /// <summary>Adds an upright picture, which turns towards the camera only about the vertical axis.</summary>
    public void Upright(EffectPicture picture, Vector3 foot, Vector2 half, Colour colour, bool covers)
    {
        var right = Vector3.Normalize(Right with { Y = 0 });
        Add(picture, foot + new Vector3(0, half.Y, 0), right * half.X, Vector3.UnitY * half.Y, colour, covers);
    }

    /// <summary>Adds a picture that is stretched from one point to another.</summary>
    public void Streak(EffectPicture picture, Vector3 from, Vector3 to, float half, Colour colour, bool covers)
    {
        var along = (to - from) / 2;
        var across = Vector3.Cross(along, Eye - from);
        float length = across.Length();
        if (length > 1e-6f)
            Add(picture, from + along, along, across * (half / length), colour, covers);
    }

    public void Add(EffectPicture picture, Vector3 middle, Vector3 right, Vector3 up, Colour colour, bool covers)
    {
        var (from, to) = EffectAtlas.Place(picture);
        var paint = Premultiplied(colour, covers);
        Quad(new(middle - right - up, new(from.X, to.Y), paint), new(middle + right - up, to, paint),
            new(middle + right + up, new(to.X, from.Y), paint), new(middle - right + up, from, paint));
    }

    public void AddGradient(EffectPicture picture, Vector3 middle, Vector3 right, Vector3 up, Colour top, Colour bottom)
    {
        var (from, to) = EffectAtlas.Place(picture);
        var (above, below) = (Premultiplied(top, covers: true), Premultiplied(bottom, covers: true));
        Quad(new(middle - right - up, new(from.X, to.Y), below), new(middle + right - up, to, below),
            new(middle + right + up, new(to.X, from.Y), above), new(middle - right + up, from, above));
    }

    /// <summary>Adds a plain quad with a colour gradient: a section of a trail or an arc.</summary>
    public void Band(Vector3 innerStart, Vector3 outerStart, Vector3 outerEnd, Vector3 innerEnd, Colour innerColour, Colour outerStartColour, Colour outerEndColour, bool covers)
    {
        var (from, to) = EffectAtlas.Place(EffectPicture.White);
        var at = (from + to) / 2;
        var inner = Premultiplied(innerColour, covers);
        Quad(new(innerStart, at, inner), new(outerStart, at, Premultiplied(outerStartColour, covers)), new(outerEnd, at, Premultiplied(outerEndColour, covers)), new(innerEnd, at, inner));
    }

    public void Quad(EffectCorner a, EffectCorner b, EffectCorner c, EffectCorner d)
    {
        if (Quads == MaxQuads)
            return;
        if (Quads * 4 == _corners.Length)
            Array.Resize(ref _corners, Math.Min(_corners.Length * 2, MaxQuads * 4));
        int at = Quads++ * 4;
        _corners[at] = a;
        _corners[at + 1] = b;
        _corners[at + 2] = c;
        _corners[at + 3] = d;
    }

    Colour Premultiplied(Colour colour, bool covers)
    {
        float alpha = colour.A / 255f * Strength;
        return new((byte)(colour.R * alpha), (byte)(colour.G * alpha), (byte)(colour.B * alpha), covers ? (byte)(255 * alpha) : (byte)0);
    }
}
