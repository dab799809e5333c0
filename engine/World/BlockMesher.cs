using System.Collections.Concurrent;
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Builds the geometry of a chunk, without hidden blocks and without sides that the dungeon's camera can't see, because it always looks towards −x −z.</summary>
sealed class BlockMesher(BlockGrid grid, Biome biome)
{
    const float Size = BlockLayer.BlockSize, Half = Size / 2;
    const float SeamWidth = .03f, SeamDepth = -.075f; // the width of the gap between two tiles, and the height of its bottom
    const float Bevel = .04f;
    const float WallHeight = .6f, CapHeight = .24f, Overhang = .025f;

    static readonly ConcurrentQueue<MeshBuilder> _spares = []; // shared, because chunks are built in parallel and on changing threads

    readonly MeshBuilder _mesh = _spares.TryDequeue(out var spare) ? spare : new(capacity: 14_000); // the fullest chunks have 12,500 vertices
    uint _randomState; // models are picked by its upper bits, because the lower ones repeat too soon
    int _shadowlessTriangles;

    /// <summary>Builds the blocks from one corner up to, but not including, the other, and the given props. Each chunk needs a new mesher.</summary>
    public Scenery Build(int fromX, int fromZ, int toX, int toZ, IEnumerable<Prop> props)
    {
        for (int z = fromZ; z < toZ; z++)
            for (int x = fromX; x < toX; x++)
            {
                _randomState = (uint)x * 73856093 ^ (uint)z * 19349663; // a seed from the position, so that a block keeps its look when it is built again
                if (biome.LoadedModels is { } models)
                    AddModels(models, x, z);
                else if (!grid.IsSolid(x, z))
                    AddFloor(x, z);
                else if (grid[x, z] == Block.Wall && HasOpenNeighbour(x, z))
                    AddWall(x, z);
            }
        int shadowlessTriangles = _shadowlessTriangles; // obstacles and props, which follow, cast shadows
        if (biome.LoadedModels is { } obstacleModels)
            for (int z = fromZ; z < toZ; z++)
                for (int x = fromX; x < toX; x++)
                    if (grid[x, z] == Block.Low)
                        AddLowObstacle(obstacleModels, x, z);
        foreach (var prop in props)
            _mesh.Add(prop.Model, prop.Place, outlines: false);
        var scenery = new Scenery(_mesh.Build(firstPart: 0, isPooled: true), shadowlessTriangles);
        _mesh.Clear();
        _spares.Enqueue(_mesh);
        return scenery;
    }

    /// <summary>Adds the region's models for a block: those of the ground, or the top, sides and corners of a wall.</summary>
    void AddModels(BlockModels models, int x, int z)
    {
        _randomState = (_randomState ^ _randomState >> 15) * 0x2c1b3c6d; // without this, rare pieces would appear in rows
        _randomState ^= _randomState >> 13;
        var middle = BlockLayer.BlockCentre(x, z);
        if (grid[x, z] == Block.Deep)
        {
            AddPiece(models.Pick("deep", _randomState >> 9), middle, turn: 0);
            return;
        }
        for (int side = 0; side < 4 && grid[x, z] != Block.Rock; side++)
            if (Facing(side) is var (toX, toZ) && grid[x + toX, z + toZ] == Block.Deep)
                AddPiece(models.Pick("edge", (uint)(x + z)), middle + new Vector3(toX, 0, toZ) * Half, side);
        if (!grid.IsSolid(x, z))
        {
            AddGround(middle, grid.Tint(x, z));
            if (grid[x, z] == Block.Stage)
                AddPiece(models.Pick("stage", 0), middle, turn: 0);
            if (HasNearby(x, z, Block.Stage)) // the stage's model covers 3 × 3 blocks
                return;
            string use = grid[x, z] switch { Block.Path => "path", Block.Falling => "loose", Block.Slide => "slide", _ => "tile" };
            NextRandom();
            var piece = models.Pick(use, _randomState >> 9);
            int turn = (x + z) % 2 + NextRandom(2) * 2; // neighbours are turned by 90 degrees
            AddPiece(piece, middle, turn, grid.Tint(x, z).ScaleBrightness(1 - NextRandom(4) * .045f));
            return;
        }
        if (grid[x, z] != Block.Wall || !HasOpenNeighbour(x, z))
            return;
        NextRandom();
        AddPiece(models.Pick("top", _randomState >> 9), middle, turn: 0);
        for (int side = 0; side < 4; side++)
        {
            var (outX, outZ) = Facing(side);
            var (besideX, besideZ) = Facing(side + 1);
            if (grid.IsSolid(x + outX, z + outZ))
                continue;
            var face = middle + new Vector3(outX, 0, outZ) * Half;
            if (side < 2) // the camera never sees the other two sides
            {
                AddPiece(models.Pick("side", (uint)(x + z)), face, side); // the pieces alternate along a wall
                NextRandom();
                if (grid[x + outX, z + outZ] == Block.Floor)
                    AddPiece(models.Pick("against", _randomState >> 9), face, side); // a thing that stands against the wall, or nothing
            }
            if (!grid.IsSolid(x + besideX, z + besideZ))
                AddPiece(models.Pick("corner", 0), face + new Vector3(besideX, 0, besideZ) * Half, side);
        }
    }

    /// <summary>Adds a low obstacle. It runs along x if it has a neighbour there, or else along z.</summary>
    void AddLowObstacle(BlockModels models, int x, int z)
    {
        bool along = Is(x - 1, z) || Is(x + 1, z);
        int turn = along ? 0 : 1;
        var (nextX, nextZ) = along ? (1, 0) : (0, -1);
        AddPiece(models.Pick("low", (uint)(x + z)), BlockLayer.BlockCentre(x, z), turn);
        if (!Is(x + nextX, z + nextZ))
            AddPiece(models.Pick("end", 0), BlockLayer.BlockCentre(x, z), turn);
        if (!Is(x - nextX, z - nextZ))
            AddPiece(models.Pick("end", 0), BlockLayer.BlockCentre(x, z), turn + 2);

        bool Is(int atX, int atZ) => grid[atX, atZ] == Block.Low;
    }

    bool HasNearby(int x, int z, Block block)
    {
        for (int i = 0; i < 9; i++)
            if (grid[x + i % 3 - 1, z + i / 3 - 1] == block)
                return true;
        return false;
    }

    /// <summary>Returns the direction in which a model faces after some quarter turns.</summary>
    static (int X, int Z) Facing(int turn) => (turn & 3) switch { 0 => (0, 1), 1 => (1, 0), 2 => (0, -1), _ => (-1, 0) };

    void AddPiece(BlockPiece? piece, Vector3 place, int turn, Colour? tint = null)
    {
        if (piece is null)
            return;
        _mesh.Add(piece[turn], place, tint ?? Colour.White);
        _shadowlessTriangles += piece[turn].Triangles.Length / 3;
    }

    bool HasOpenNeighbour(int x, int z)
    {
        for (int i = 0; i < 9; i++)
            if (!grid.IsSolid(x + i % 3 - 1, z + i / 3 - 1))
                return true;
        return false;
    }

    void AddFloor(int x, int z)
    {
        var middle = BlockLayer.BlockCentre(x, z);
        var tint = grid.Tint(x, z);
        AddGround(middle, tint);
        switch (NextRandom(10))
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
            var at = middle + new Vector3(right, -NextRandom() * .03f, ahead);
            var along = Vector3.Normalize(new Vector3(0, (NextRandom() - .5f) * .012f, 1)); // tilts each tile slightly
            AddSlab(at, Vector3.UnitX * (wide - SeamWidth) / 2, along * (deep - SeamWidth) / 2, Tone(NextRandom(4)).ScaleBrightness(.96f + NextRandom() * .08f).Times(tint), biome.Gloss);
        }
    }

    // Adds the ground that shows between the tiles.
    void AddGround(Vector3 middle, Colour tint)
    {
        var seams = (biome.SeamGlow ?? Tone(1).ScaleBrightness(.5f)).Times(tint);
        if (biome.SeamGlow is not null)
            seams = seams with { A = 51 }; // alpha is the glow: none at 255, full at 0
        Quad(middle + new Vector3(0, SeamDepth, 0), Vector3.UnitX * Half, Vector3.UnitZ * Half, Vector3.UnitY, seams);
    }

    void AddWall(int x, int z)
    {
        var middle = BlockLayer.BlockCentre(x, z);
        float top = WallHeight + (x * 7 + z * 13) % 5 * .012f; // neighbouring walls differ a little in height
        var cap = biome.Cap.ScaleBrightness(1.15f);
        const float Reach = Half + Overhang; // caps overhang the floor, and overlap each other so that there is no gap between them
        AddSlab(middle + new Vector3(0, top, 0), Vector3.UnitX * Reach, Vector3.UnitZ * Reach, cap, gloss: 0);
        if (!grid.IsSolid(x, z + 1))
            AddWallSide(middle, Vector3.UnitZ, Vector3.UnitX, top);
        if (!grid.IsSolid(x + 1, z))
            AddWallSide(middle, Vector3.UnitX, Vector3.UnitZ, top);
    }

    // Adds two rows of two bricks each, a dark wall behind them and the edge of the cap above them.
    void AddWallSide(Vector3 middle, Vector3 outwards, Vector3 along, float top)
    {
        const float Course = .2f;
        var face = middle + outwards * Half;
        Quad(face + new Vector3(0, Course, 0) - outwards * .03f, along * Half, Vector3.UnitY * Course, outwards, biome.Wall.ScaleBrightness(.5f));
        for (int course = 0; course < 2; course++)
        {
            float joint = Size * (course == 0 ? .52f : .3f + NextRandom() * .1f);
            Brick(-Half, joint - Half);
            Brick(joint - Half, Half);

            void Brick(float from, float to)
            {
                var at = face + along * (from + to) / 2 + new Vector3(0, Course * (course + .5f), 0) + outwards * NextRandom() * .03f;
                float light = (course == 0 ? .74f : .95f) + (NextRandom() - .7f) * .1f;
                AddSlab(at, along * (to - from - SeamWidth) / 2, Vector3.UnitY * (Course - SeamWidth) / 2, biome.Wall.ScaleBrightness(light), gloss: 0, outwards);
            }
        }
        float rim = (CapHeight - Bevel) / 2;
        Quad(face + outwards * Overhang + new Vector3(0, top - Bevel - rim, 0), along * (Half + Overhang), Vector3.UnitY * rim, outwards, biome.Cap);
    }

    /// <summary>Adds a flat stone with bevelled edges. <paramref name="right"/> and <paramref name="ahead"/> lead from its centre to its edges.</summary>
    void AddSlab(Vector3 middle, Vector3 right, Vector3 ahead, Colour colour, float gloss, Vector3? outwards = null)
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
        bool isClockwise = Vector3.Dot(Vector3.Cross(right, ahead), up) > 0;
        Face(top[0], top[1], top[2], top[3], isClockwise);
        for (int i = 0; i < 4; i++)
            Face(rim[i], rim[(i + 1) % 4], top[(i + 1) % 4], top[i], isClockwise);

        int Corner(Vector3 at, Vector3 normal)
        {
            _mesh.ExtendBounds(at);
            return _mesh.AddVertex(at, normal, colour, gloss);
        }
    }

    void Quad(Vector3 middle, Vector3 right, Vector3 ahead, Vector3 up, Colour colour)
    {
        int first = _mesh.AddVertex(middle - right - ahead, up, colour);
        _mesh.AddVertex(middle + right - ahead, up, colour);
        _mesh.AddVertex(middle + right + ahead, up, colour);
        _mesh.AddVertex(middle - right + ahead, up, colour);
        Face(first, first + 1, first + 2, first + 3, Vector3.Dot(Vector3.Cross(right, ahead), up) > 0);
    }

    void Face(int a, int b, int c, int d, bool isClockwise)
    {
        if (isClockwise)
            (b, d) = (d, b);
        _mesh.AddTriangle(a, b, c);
        _mesh.AddTriangle(a, c, d);
        _shadowlessTriangles += 2;
    }

    Colour Tone(int step) => Colour.Lerp(biome.DarkestFloor, biome.LightestFloor, step / 3f);

    float NextRandom()
    {
        _randomState = _randomState * 1664525 + 1013904223;
        return (_randomState >> 8) / 16777216f;
    }

    int NextRandom(int sides) => (int)(NextRandom() * sides);
}
