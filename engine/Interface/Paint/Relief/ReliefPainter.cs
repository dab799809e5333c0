using System.Runtime.InteropServices;
using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>Paints flat shapes like lit metal, cloth or gems, for icons and the frames of the skin.</summary>
sealed class ReliefPainter
{
    // The light comes from the upper left; y points down. A glint lies where the surface faces halfway between light and eye.
    const float LightX = -.42f, LightY = -.66f, LightZ = .62f;
    static readonly float _glintLength = MathF.Sqrt(LightX * LightX + LightY * LightY + (LightZ + 1) * (LightZ + 1));
    static readonly float _glintX = LightX / _glintLength, _glintY = LightY / _glintLength, _glintZ = (LightZ + 1) / _glintLength;

    readonly int _width, _height, _oversampling;
    readonly float _outlineWidth;
    readonly Tint[] _colours;
    readonly bool[] _solid;
    Tint _outlineColour;

    ReliefPainter(int width, int height, float outlineWidth, int oversampling)
    {
        (_width, _height, _oversampling, _outlineWidth) = (width * oversampling, height * oversampling, oversampling, outlineWidth * oversampling);
        _colours = new Tint[_width * _height];
        _solid = new bool[_colours.Length];
    }

    /// <summary>Paints layers from back to front. All widths are in pixels.</summary>
    /// <param name="bevel">The width of the rounded edges.</param>
    /// <param name="outlineWidth">The width of the outline.</param>
    /// <param name="shadow">The distance of the shadow downwards; 0 is none.</param>
    /// <param name="oversampling">How many times larger the shapes are painted, before they are scaled down to smooth them.</param>
    public static Picture Paint(int width, int height, float bevel, float outlineWidth, float shadow, IReadOnlyList<ReliefLayer> layers, int oversampling)
    {
        var painter = new ReliefPainter(width, height, outlineWidth, oversampling);
        painter._outlineColour = layers[0].Materials[0].Ink;
        for (int i = 0; i < layers.Count; i++)
            painter.Add(layers[i], bevel * oversampling * layers[i].Bevel, first: i == 0);
        return painter.Finish(width, height, shadow * oversampling);
    }

    void Add(ReliefLayer layer, float bevel, bool first)
    {
        bool[] shape = Shape(layer);
        var parts = new ReliefParts(shape, _width, _height);
        if (parts.Count == 0)
            return;
        bool[] holes = layer.Open ? new bool[shape.Length] : Holes(shape);
        if (!first)
            DrawContact(shape, holes);

        float[] depth = DistanceTo(shape, inside: true);
        float[] heights = Heights(depth, bevel);
        for (int i = 0; i < shape.Length; i++)
            if (shape[i])
                Set(i, Shade(layer, parts, heights, depth[i], bevel, i));
        FillHoles(layer, holes, bevel);
    }

    bool[] Shape(ReliefLayer layer)
    {
        byte[] mask = new byte[_colours.Length];
        var pin = GCHandle.Alloc(mask, GCHandleType.Pinned);
        using (var surface = SKSurface.Create(new SKImageInfo(_width, _height, SKColorType.Alpha8), pin.AddrOfPinnedObject(), _width))
        {
            surface.Canvas.Scale(_oversampling);
            layer.Draw(surface.Canvas);
        }
        pin.Free();
        return Array.ConvertAll(mask, alpha => alpha > 127);
    }

    /// <summary>Marks the pixels outside the shape that can't be reached from the border.</summary>
    bool[] Holes(bool[] shape)
    {
        bool[] holes = Array.ConvertAll(shape, inside => !inside);
        var stack = new Stack<int>();
        for (int x = 0; x < _width; x++)
        {
            Open(x);
            Open((_height - 1) * _width + x);
        }
        for (int y = 0; y < _height; y++)
        {
            Open(y * _width);
            Open(y * _width + _width - 1);
        }
        while (stack.TryPop(out int at))
        {
            int x = at % _width;
            if (x > 0)
                Open(at - 1);
            if (x < _width - 1)
                Open(at + 1);
            if (at >= _width)
                Open(at - _width);
            if (at < holes.Length - _width)
                Open(at + _width);
        }
        return holes;

        void Open(int at)
        {
            if (!holes[at])
                return;
            holes[at] = false;
            stack.Push(at);
        }
    }

    /// <summary>Returns the distance of each pixel inside the shape to the outside, or the reverse.</summary>
    float[] DistanceTo(bool[] shape, bool inside)
    {
        float[] field = Array.ConvertAll(shape, filled => filled == inside ? PixelGrid.Far : 0);
        PixelGrid.Distance(field, _width, _height);
        for (int i = 0; i < field.Length; i++)
            field[i] = MathF.Sqrt(field[i]);
        return field;
    }

    /// <summary>Returns the height of each pixel: rounded edges, and a slight bulge over the whole shape.</summary>
    float[] Heights(float[] depth, float bevel)
    {
        float[] edge = new float[depth.Length], swell = new float[depth.Length];
        for (int i = 0; i < depth.Length; i++)
        {
            float toEdge = 1 - MathF.Min(1, depth[i] / bevel);
            edge[i] = bevel * MathF.Sqrt(1 - toEdge * toEdge);
            swell[i] = MathF.Min(depth[i], bevel * 3.2f);
        }
        PixelGrid.Blur(edge, _width, _height, Math.Max(1, (int)(bevel * .16f)));
        PixelGrid.Blur(swell, _width, _height, Math.Max(1, (int)(bevel * .7f)));
        for (int i = 0; i < depth.Length; i++)
            edge[i] += swell[i] * .56f;
        return edge;
    }

    /// <summary>Returns the colour of a pixel: its material, as light as the slope faces the light, with blue light from below, glints and a dark rim.</summary>
    Tint Shade(ReliefLayer layer, ReliefParts parts, float[] heights, float depth, float bevel, int at)
    {
        int x = at % _width, y = at / _width, label = parts.Labels[at];
        var material = layer.Materials[Math.Min(parts.MaterialIndexOf(label), layer.Materials.Length - 1)];
        float slopeX = (heights[x < _width - 1 ? at + 1 : at] - heights[x > 0 ? at - 1 : at]) * .5f * material.Bevel;
        float slopeY = (heights[y < _height - 1 ? at + _width : at] - heights[y > 0 ? at - _width : at]) * .5f * material.Bevel;
        float nz = 1 / MathF.Sqrt(slopeX * slopeX + slopeY * slopeY + 1), nx = -slopeX * nz, ny = -slopeY * nz;

        float facing = nx * LightX + ny * LightY + nz * LightZ - LightZ;
        float tone = .53f + facing * (facing > 0 ? 1.05f : .6f) + (.5f - y / (float)_height) * .18f + (.5f - x / (float)_width) * .05f;
        if (material.Facet > 0)
            tone += material.Facet * Facing(parts, label);
        var colour = material.At(tone);

        float bounce = MathF.Max(0, nx * .5f + ny * .75f - .45f) * 1.1f;
        colour += new Tint(40, 52, 92) * bounce;
        float flat = MathF.Pow(_glintZ, material.Gloss);
        float glint = MathF.Pow(MathF.Max(0, nx * _glintX + ny * _glintY + nz * _glintZ), material.Gloss);
        colour = colour.ToWhite(MathF.Max(0, glint - flat) / (1 - flat) * material.Glint);
        float rim = depth / MathF.Max(1, bevel * .12f);
        return rim < 1 ? colour * (.6f + .4f * rim) : colour;
    }

    /// <summary>Returns how much a facet of a gem faces the light, about −1 to 1, with some variation.</summary>
    static float Facing(ReliefParts parts, int label)
    {
        var part = parts[label];
        float toLight = -((part.X - parts.Centre.X) * .55f + (part.Y - parts.Centre.Y) * .85f) * 3.2f;
        return Math.Clamp(toLight, -1, 1) + (label * 7919 % 13 / 13f - .5f) * .45f;
    }

    void FillHoles(ReliefLayer layer, bool[] holes, float bevel)
    {
        if (!holes.Contains(true))
            return;
        var ink = layer.Materials[0].Ink * 1.15f;
        float[]? depth = layer.Hole is null ? null : DistanceTo(holes, inside: true);
        for (int i = 0; i < holes.Length; i++)
            if (holes[i])
                Set(i, depth is null ? ink : layer.Hole!.At(.16f + MathF.Min(1, depth[i] / (bevel * 1.1f)) * .3f + (i / _width / (float)_height - .5f) * .14f));
    }

    /// <summary>Draws a thin outline and a soft shadow around a shape, on the layers under it.</summary>
    void DrawContact(bool[] shape, bool[] holes)
    {
        float line = _outlineWidth * .62f, soft = line * 3;
        float[] away = DistanceTo([.. shape.Zip(holes, (filled, hole) => filled || hole)], inside: false);
        for (int i = 0; i < away.Length; i++)
            if (away[i] > 0 && _solid[i] && away[i] < line + soft)
                _colours[i] = away[i] <= line ? _outlineColour : _colours[i] * (.72f + .28f * (away[i] - line) / soft);
    }

    void Set(int at, Tint colour)
    {
        _colours[at] = new(MathF.Min(255, colour.R), MathF.Min(255, colour.G), MathF.Min(255, colour.B));
        _solid[at] = true;
    }

    /// <summary>Adds the outline and the shadow around all layers, and scales down to the picture's size.</summary>
    Picture Finish(int width, int height, float shadow)
    {
        float[] away = DistanceTo(_solid, inside: false);
        float[]? shade = shadow > 0 ? Shadow(away, (int)shadow, Math.Max(1, (int)(shadow * .6f))) : null;
        uint[] pixels = new uint[width * height];
        for (int i = 0; i < pixels.Length; i++)
        {
            int start = i / width * _oversampling * _width + i % width * _oversampling;
            Tint sum = default;
            float alpha = 0;
            for (int j = 0; j < _oversampling * _oversampling; j++)
            {
                int at = start + j / _oversampling * _width + j % _oversampling;
                if (_solid[at] || away[at] <= _outlineWidth)
                {
                    sum += _solid[at] ? _colours[at] : _outlineColour;
                    alpha++;
                }
                else if (shade is not null)
                {
                    sum += new Tint(8, 5, 16) * shade[at];
                    alpha += shade[at];
                }
            }
            float part = 1f / (_oversampling * _oversampling);
            pixels[i] = Byte(sum.R * part) | Byte(sum.G * part) << 8 | Byte(sum.B * part) << 16 | Byte(alpha * part * 255) << 24;
        }
        return new(width, height, pixels);

        static uint Byte(float value) => (uint)Math.Clamp(value + .5f, 0, 255);
    }

    float[] Shadow(float[] away, int lower, int soft)
    {
        float[] shade = new float[away.Length];
        for (int i = lower * _width; i < shade.Length; i++)
            shade[i] = away[i - lower * _width] <= _outlineWidth ? .45f : 0;
        PixelGrid.Blur(shade, _width, _height, soft);
        return shade;
    }
}
