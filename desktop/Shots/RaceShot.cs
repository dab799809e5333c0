/*
 * Enters a race and lets a simple player run it frame by frame until the wanted time is left. The
 * treasure comes first while it is out; otherwise he walks to one packet after another.
 */
using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Desktop;

/// <summary>Draws a race as the player sees it, with some seconds left.</summary>
static class RaceShot
{
    public static Shot Of(uint id, float secondsLeft) => Shot.Game(game =>
    {
        game.EnterRace(game.Data.GetSpecialLevelData(id)!);
        var (run, race) = (game.Run!, game.Run!.Map.Race!);
        while (race.SecondsLeft > secondsLeft)
        {
            if (race.Treasure == TreasureState.Out && race.TreasureAt is var (x, y))
                run.Go(x, y);
            else if (race.IsRunning && !run.IsWalking && run.Map.Blocks.Where(static block => block.Kind == eBFTypeResourcePacket).MinBy(block => Math.Abs(block.X - run.At.X) + Math.Abs(block.Y - run.At.Y)) is { } next)
                run.Go(next.X, next.Y);
            // Runs even when there is nowhere to go, since the loop ends only when the race's
            // clock has come down.
            game.Frame(ShotHelpers.FrameTime);
        }
    }, static game => game.GetRandom().Seed(3)) with
    { Seconds = .1f };
}
