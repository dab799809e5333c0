using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Bench;

/// <summary>Somebody who runs races in the real game: always to the nearest packet or, if he plans, to the treasure and to where the most lies on and behind the way.</summary>
/// <param name="foresight">How far behind a goal he looks, in blocks; 0 if he doesn't plan.</param>
public sealed class RaceRunner(GameApplication game, int foresight)
{
    const float Frame = 1 / 30f, BlocksASecond = 4.4f;
    const float BehindShare = .5f;

    /// <summary>Runs a race to its end.</summary>
    public Race Run(SpecialLevelData level)
    {
        game.EnterRace(level);
        var (run, race) = (game.Run!, game.Run!.Map.Race!);
        while (!race.IsOver)
        {
            if (race.IsOn && !run.IsWalking && Choose(run, race) is var (x, y))
                run.Go(x, y);
            game.Scene.Step(Frame);
        }
        return race;
    }

    (int X, int Y)? Choose(Expedition run, Race race)
    {
        var ways = Ways(run.Map, run.At);
        if (foresight > 0 && race.TreasureAt is { } treasure && ways.TryGetValue(treasure, out var there) && there.Steps > 0 && (race.Treasure == TreasureState.Out || there.Steps / BlocksASecond >= race.SecondsToTreasure))
            return treasure;
        var packets = ways.Where(way => run.Map.GetGameMapBlock(way.Key.X, way.Key.Y)!.Kind == eBFTypeResourcePacket).ToArray();
        if (packets.Length == 0)
            return null;
        if (foresight == 0)
            return packets.MinBy(static way => way.Value.Steps).Key;
        return packets.MaxBy(way => (way.Value.Packets + BehindShare * packets.Count(other => Math.Abs(other.Key.X - way.Key.X) + Math.Abs(other.Key.Y - way.Key.Y) <= foresight)) / (way.Value.Steps + foresight)).Key;
    }

    /// <summary>For every block that he can reach how far it is, and how many packets lie on the way there.</summary>
    static Dictionary<(int X, int Y), (int Steps, int Packets)> Ways(GameMap map, (int X, int Y) from)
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
