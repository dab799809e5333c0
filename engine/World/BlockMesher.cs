using System.Collections.Concurrent;
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Builds the geometry of a square of blocks, without what is buried and without the sides that the dungeon's camera, looking towards −x −z, never sees.</summary>
sealed class BlockMesher(BlockGrid grid, Biome biome)
{
    const float Size = BlockLayer.BlockSize, Half = Size / 2;
    const float Seam = .03f, SeamDepth = -.075f; // between two tiles
    const float Bevel = .04f;
    const float WallHeight = .6f, CapHeight = .24f, Overhang = .025f;

    static readonly ConcurrentQueue<MeshBuilder> _spares = []; // many squares are built at a time, by threads that come and go

    readonly MeshBuilder _mesh = _spares.TryDequeue(out var spare) ? spare : new(room: 14_000); // the fullest squares have 12,500 corners
    uint _chance;
    int _ground;

    /// <summary>The blocks from one corner up to, but without, the other, with the props that stand on them. Each square needs a mesher of its own.</summary>
    public Scenery Build(int fromX, int fromZ, int toX, int toZ, IEnumerable<Prop> props)
    {
        for (int z = fromZ; z < toZ; z++)
            for (int x = fromX; x < toX; x++)
            {
                _chance = (uint)x * 73856093 ^ (uint)z * 19349663; // a block looks the same whenever it is built
                if (biome.Dressed is { } clothes)
                    Dress(clothes, x, z);
                else if (!grid.Solid(x, z))
                    Floor(x, z);
                else if (grid[x, z] == Block.Wall && Uncovered(x, z))
                    Wall(x, z);
            }
        int ground = _ground; // what casts shadows comes after it
        if (biome.Dressed is { } worn)
            for (int z = fromZ; z < toZ; z++)
                for (int x = fromX; x < toX; x++)
                    if (grid[x, z] == Block.Low)
                        Low(worn, x, z);
        foreach (var prop in props)
            _mesh.Add(prop.Model, prop.Place, outlines: false);
        var scenery = new Scenery(_mesh.Build(0, lent: true), ground);
        _mesh.Clear();
        _spares.Enqueue(_mesh);
        return scenery;
    }

    void Dress(Clothes clothes, int x, int z)
    {
        _chance = (_chance ^ _chance >> 15) * 0x2c1b3c6d; // else what is rare comes in rows
        _chance ^= _chance >> 13;
        var middle = BlockLayer.Middle(x, z);
        if (grid[x, z] == Block.Deep)
        {
            Put(clothes.Pick("deep", _chance >> 9), middle, 0);
            return;
        }
        for (int side = 0; side < 4 && grid[x, z] != Block.Rock; side++)
            if (Way(side) is var (toX, toZ) && grid[x + toX, z + toZ] == Block.Deep)
                Put(clothes.Pick("edge", (uint)(x + z)), middle + new Vector3(toX, 0, toZ) * Half, side);
        if (!grid.Solid(x, z))
        {
            Bed(middle, grid.Tint(x, z));
            if (grid[x, z] == Block.Stage)
                Put(clothes.Pick("stage", 0), middle, 0);
            if (Near(x, z, Block.Stage))
                return;
            string use = grid[x, z] switch { Block.Path => "path", Block.Loose => "loose", Block.Slide => "slide", _ => "tile" };
            Chance();
            var piece = clothes.Pick(use, _chance >> 9);
            int turn = (x + z) % 2 + Chance(2) * 2; // neighbours lie crosswise
            Put(piece, middle, turn, grid.Tint(x, z).Lit(1 - Chance(4) * .045f));
            return;
        }
        if (grid[x, z] != Block.Wall || !Uncovered(x, z))
            return;
        Chance();
        Put(clothes.Pick("top", _chance >> 9), middle, 0);
        for (int side = 0; side < 4; side++)
        {
            var (outX, outZ) = Way(side);
            var (besideX, besideZ) = Way(side + 1);
            if (grid.Solid(x + outX, z + outZ))
                continue;
            var face = middle + new Vector3(outX, 0, outZ) * Half;
            if (side < 2) // the others look away from the camera
            {
                Put(clothes.Pick("side", (uint)(x + z)), face, side); // in turns, as builders do
                Chance();
                if (grid[x + outX, z + outZ] == Block.Floor)
                    Put(clothes.Pick("against", _chance >> 9), face, side);
            }
            if (!grid.Solid(x + besideX, z + besideZ))
                Put(clothes.Pick("corner", 0), face + new Vector3(besideX, 0, besideZ) * Half, side);
        }
    }

    /// <summary>Low things stand in rows: along x, or else along z.</summary>
    void Low(Clothes clothes, int x, int z)
    {
        bool along = Is(x - 1, z) || Is(x + 1, z);
        int turn = along ? 0 : 1;
        var (nextX, nextZ) = along ? (1, 0) : (0, -1);
        Put(clothes.Pick("low", (uint)(x + z)), BlockLayer.Middle(x, z), turn);
        if (!Is(x + nextX, z + nextZ))
            Put(clothes.Pick("end", 0), BlockLayer.Middle(x, z), turn);
        if (!Is(x - nextX, z - nextZ))
            Put(clothes.Pick("end", 0), BlockLayer.Middle(x, z), turn + 2);

        bool Is(int atX, int atZ) => grid[atX, atZ] == Block.Low;
    }

    bool Near(int x, int z, Block block)
    {
        for (int i = 0; i < 9; i++)
            if (grid[x + i % 3 - 1, z + i / 3 - 1] == block)
                return true;
        return false;
    }

    /// <summary>Where a model looks after so many quarter turns.</summary>
    static (int X, int Z) Way(int turn) => (turn & 3) switch { 0 => (0, 1), 1 => (1, 0), 2 => (0, -1), _ => (-1, 0) };

    void Put(BlockPiece? piece, Vector3 place, int turn, Colour? tint = null)
    {
        if (piece is null)
            return;
        _mesh.Add(piece[turn], place, tint ?? Colour.White);
        _ground += piece[turn].Triangles.Length / 3;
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
        Bed(middle, tint);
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

    // What shows between the tiles.
    void Bed(Vector3 middle, Colour tint)
    {
        var seams = (biome.Seams ?? Tone(1).Lit(.5f)).Times(tint);
        if (biome.Seams is not null)
            seams = seams with { A = 51 };
        Quad(middle + new Vector3(0, SeamDepth, 0), Vector3.UnitX * Half, Vector3.UnitZ * Half, Vector3.UnitY, seams);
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
        _ground += 2;
    }

    Colour Tone(int step) => Colour.Lerp(biome.Darkest, biome.Lightest, step / 3f);

    float Chance()
    {
        _chance = _chance * 1664525 + 1013904223;
        return (_chance >> 8) / 16777216f;
    }

    int Chance(int sides) => (int)(Chance() * sides);
}
