using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Bench;

/// <summary>A simulated player of races. He runs to the nearest packet or, with foresight, to the treasure and to where most packets are.</summary>
/// <param name="foresight">The distance in blocks within which other packets make a goal more attractive; 0 to always run to the nearest packet.</param>
public sealed class RaceRunner(GameApplication game, int foresight)
{
    const float Frame = 1 / 30f, BlocksASecond = 4.4f;
    const float NearbyPacketWeight = .5f;

    public Race Run(SpecialLevelData level)
    {
        game.EnterRace(level);
        var (run, race) = (game.Run!, game.Run!.Map.Race!);
        while (!race.IsOver)
        {
            if (race.IsRunning && !run.IsWalking && ChooseGoal(run, race) is var (x, y))
                run.Go(x, y);
            game.Scene.Step(Frame);
        }
        return race;
    }

    (int X, int Y)? ChooseGoal(Expedition run, Race race)
    {
        var ways = FindReachableBlocks(run.Map, run.At);
        if (foresight > 0 && race.TreasureAt is { } treasure && ways.TryGetValue(treasure, out var there) && there.Steps > 0 && (race.Treasure == TreasureState.Out || there.Steps / BlocksASecond >= race.SecondsToTreasure))
            return treasure; // it is there, or will be when the runner arrives
        var packets = ways.Where(way => run.Map.GetGameMapBlock(way.Key.X, way.Key.Y)!.Kind == eBFTypeResourcePacket).ToArray();
        if (packets.Length == 0)
            return null;
        if (foresight == 0)
            return packets.MinBy(static way => way.Value.Steps).Key;
        // The way with the most packets per step counts. Those near its end count half.
        return packets.MaxBy(way => (way.Value.Packets + NearbyPacketWeight * packets.Count(other => Math.Abs(other.Key.X - way.Key.X) + Math.Abs(other.Key.Y - way.Key.Y) <= foresight)) / (way.Value.Steps + foresight)).Key;
    }

    static Dictionary<(int X, int Y), (int Steps, int Packets)> FindReachableBlocks(GameMap map, (int X, int Y) from)
    {
        var ways = new Dictionary<(int X, int Y), (int Steps, int Packets)> { [from] = (0, 0) };
        var next = new Queue<(int X, int Y)>([from]);
        while (next.TryDequeue(out var at))
            foreach (var (dx, dy) in ((int, int)[])[(-1, 0), (0, -1), (1, 0), (0, 1)])
                if (map.GetGameMapBlock(at.X + dx, at.Y + dy) is { IsOpen: true } block
                    && ways.TryAdd((block.X, block.Y), (ways[at].Steps + 1, ways[at].Packets + (block.Kind == eBFTypeResourcePacket ? 1 : 0))))
                    next.Enqueue((block.X, block.Y));
        return ways;
    }
}
