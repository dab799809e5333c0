using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Builds the geometry of a square of blocks, without what is buried and without the sides that the dungeon's camera, looking towards −x −z, never sees.</summary>
sealed class BlockMesher(BlockGrid grid, Biome biome)
{
    const float Size = BlockLayer.BlockSize, Half = Size / 2;
    const float Seam = .03f, SeamDepth = -.075f; // between two tiles
    const float Bevel = .04f;
    const float WallHeight = .6f, CapHeight = .24f, Overhang = .025f;

    readonly MeshBuilder _mesh = new();
    uint _chance;
    int _triangles;

    /// <summary>The blocks from one corner up to, but without, the other, with the props that stand on them.</summary>
    public Scenery Build(int fromX, int fromZ, int toX, int toZ, IEnumerable<Prop> props)
    {
        for (int z = fromZ; z < toZ; z++)
            for (int x = fromX; x < toX; x++)
            {
                _chance = (uint)x * 73856093 ^ (uint)z * 19349663; // a block looks the same whenever it is built
                if (grid[x, z] == Block.Floor)
                    Floor(x, z);
                else if (grid[x, z] == Block.Wall && Uncovered(x, z))
                    Wall(x, z);
            }
        foreach (var prop in props)
            _mesh.Add(prop.Model, prop.Place, outlines: false);
        return new(_mesh.Build(), _triangles);
    }

    bool Uncovered(int x, int z)
    {
        for (int i = 0; i < 9; i++)
            if (!grid.Solid(x + i % 3 - 1, z + i / 3 - 1))
                return true;
        return false;
    }

    void Floor(int x, int z)
    {
        var middle = BlockLayer.Middle(x, z);
        var tint = grid.Tint(x, z);
        var seams = (biome.Seams ?? Tone(1).Lit(.5f)).Times(tint);
        if (biome.Seams is not null)
            seams = seams with { A = 51 };
        Quad(middle + new Vector3(0, SeamDepth, 0), Vector3.UnitX * Half, Vector3.UnitZ * Half, Vector3.UnitY, seams);
        switch (Chance(10))
        {
            case < 4:
                Tile(0, 0, Size, Size);
                break;
            case < 6:
                Tile(-Half / 2, 0, Half, Size);
                Tile(Half / 2, -Half / 2, Half, Half);
                Tile(Half / 2, Half / 2, Half, Half);
                break;
            case < 8:
                Tile(0, -Half / 2, Size, Half);
                Tile(-Half / 2, Half / 2, Half, Half);
                Tile(Half / 2, Half / 2, Half, Half);
                break;
            default:
                Tile(0, -Half / 2, Size, Half);
                Tile(0, Half / 2, Size, Half);
                break;
        }

        void Tile(float right, float ahead, float wide, float deep)
        {
            var at = middle + new Vector3(right, -Chance() * .03f, ahead);
            var along = Vector3.Normalize(new Vector3(0, (Chance() - .5f) * .012f, 1)); // no tile lies quite level
            Slab(at, Vector3.UnitX * (wide - Seam) / 2, along * (deep - Seam) / 2, Tone(Chance(4)).Lit(.96f + Chance() * .08f).Times(tint), biome.Gloss);
        }
    }

    void Wall(int x, int z)
    {
        var middle = BlockLayer.Middle(x, z);
        float top = WallHeight + (x * 7 + z * 13) % 5 * .012f;
        var cap = biome.Cap.Lit(1.15f);
        const float Reach = Half + Overhang; // caps hang over the floor, and run into each other so that nothing shows between them
        Slab(middle + new Vector3(0, top, 0), Vector3.UnitX * Reach, Vector3.UnitZ * Reach, cap, 0);
        if (!grid.Solid(x, z + 1))
            Side(middle, Vector3.UnitZ, Vector3.UnitX, top);
        if (!grid.Solid(x + 1, z))
            Side(middle, Vector3.UnitX, Vector3.UnitZ, top);
    }

    // Two courses of two bricks before a dark back, under the cap's rim.
    void Side(Vector3 middle, Vector3 outwards, Vector3 along, float top)
    {
        const float Course = .2f;
        var face = middle + outwards * Half;
        Quad(face + new Vector3(0, Course, 0) - outwards * .03f, along * Half, Vector3.UnitY * Course, outwards, biome.Wall.Lit(.5f));
        for (int course = 0; course < 2; course++)
        {
            float joint = Size * (course == 0 ? .52f : .3f + Chance() * .1f);
            Brick(-Half, joint - Half);
            Brick(joint - Half, Half);

            void Brick(float from, float to)
            {
                var at = face + along * (from + to) / 2 + new Vector3(0, Course * (course + .5f), 0) + outwards * Chance() * .03f;
                float light = (course == 0 ? .74f : .95f) + (Chance() - .7f) * .1f;
                Slab(at, along * (to - from - Seam) / 2, Vector3.UnitY * (Course - Seam) / 2, biome.Wall.Lit(light), 0, outwards);
            }
        }
        float rim = (CapHeight - Bevel) / 2;
        Quad(face + outwards * Overhang + new Vector3(0, top - Bevel - rim, 0), along * (Half + Overhang), Vector3.UnitY * rim, outwards, biome.Cap);
    }

    /// <summary>A flat stone with sloping rims. Its sides reach from its middle to its edges.</summary>
    void Slab(Vector3 middle, Vector3 right, Vector3 ahead, Colour colour, float gloss, Vector3? outwards = null)
    {
        const float Slope = .75f;
        var up = outwards ?? Vector3.UnitY;
        Vector3 sideways = Vector3.Normalize(right), forwards = Vector3.Normalize(ahead);
        Span<int> top = stackalloc int[4], rim = stackalloc int[4];
        for (int i = 0; i < 4; i++)
        {
            float x = i is 1 or 2 ? 1 : -1, z = i > 1 ? 1 : -1;
            top[i] = Corner(middle + x * (right - sideways * Bevel) + z * (ahead - forwards * Bevel), up);
            rim[i] = Corner(middle + x * right + z * ahead - up * Bevel, Vector3.Normalize(up + (x * sideways + z * forwards) * Slope));
        }
        bool turned = Vector3.Dot(Vector3.Cross(right, ahead), up) > 0;
        Face(top[0], top[1], top[2], top[3], turned);
        for (int i = 0; i < 4; i++)
            Face(rim[i], rim[(i + 1) % 4], top[(i + 1) % 4], top[i], turned);

        int Corner(Vector3 at, Vector3 normal)
        {
            _mesh.Reach(at);
            return _mesh.Corner(at, normal, colour, gloss);
        }
    }

    void Quad(Vector3 middle, Vector3 right, Vector3 ahead, Vector3 up, Colour colour)
    {
        int first = _mesh.Corner(middle - right - ahead, up, colour);
        _mesh.Corner(middle + right - ahead, up, colour);
        _mesh.Corner(middle + right + ahead, up, colour);
        _mesh.Corner(middle - right + ahead, up, colour);
        Face(first, first + 1, first + 2, first + 3, Vector3.Dot(Vector3.Cross(right, ahead), up) > 0);
    }

    void Face(int a, int b, int c, int d, bool turned)
    {
        if (turned)
            (b, d) = (d, b);
        _mesh.Triangle(a, b, c);
        _mesh.Triangle(a, c, d);
        _triangles += 2;
    }

    Colour Tone(int step) => Colour.Lerp(biome.Darkest, biome.Lightest, step / 3f);

    float Chance()
    {
        _chance = _chance * 1664525 + 1013904223;
        return (_chance >> 8) / 16777216f;
    }

    int Chance(int sides) => (int)(Chance() * sides);
}
