/*
 * Joins each command word and its argument hint to a lambda that gets the hero and the parsed
 * line. uiManager.RunCMD finds the entry and runs it. A target, map or network that is null makes
 * a command do nothing, while a FormatException or OverflowException goes up to RunCMD, which
 * answers with the command's own text.
 */
namespace Gloamhold;

// Commands for layers, foes and challenges, and for the game itself.
public static partial class Commands
{
    /// <summary>
    /// A property, because All spreads it in a static initialiser and C# doesn't define the order
    /// of static fields across a partial class's files.
    /// </summary>
    static Command[] World =>
    [
        new("GOTOLEV", "layer", static (_, line) => Game.GoTo(line.Number<uint>())),
        new("GOTOSCENE", "layer page", static (_, line) => Game.GoTo(line.Number<uint>(), line.Number<int>(2))),
        new("PLAN", "number|file", static (_, line) => Game.TryFloorPlan(line.Text(all: true))),
        new("EVENT", "event", static (_, line) => Game.GetGameMap()?.TestLayerEvent(line.Number<uint>())),

        new("KILL", "", static (hero, _) => hero.GetAttackTarget()?.AddHp(-hero.GetAttackTarget()!.GetHp())),
        new("AI", "trick", static (hero, line) => (hero.GetAttackTarget() as Monster)?.AddAI(line.Number<uint>())),
        new("TRANSFORM", "monster", static (hero, line) => (hero.GetAttackTarget() as Monster)?.OnTransform(model: 1, line.Number<uint>())), // 1 changes everything but the monster's health
        new("TRAIN", "rung", static (hero, line) =>
        {
            // Rung 5 is stored as 4. 0 is raised to 1 first, as the unsigned subtraction would
            // wrap.
            hero._trainPveLv.data = Math.Max(1, line.Number<uint>()) - 1;
            Game.ClimbLadder();
        }),
        new("TOPBATTLE", "option [name value]…", static (_, line) => Game.Network?.RequestTopBattle(line.Text(), string.Join(' ', line.Arguments[1..]))),

        new("EXPLORE", "days", static (hero, line) => hero.GetExploreTask().Restart(line.Number<uint>())),
        new("RESETEXPLORE", "", static (hero, _) => hero.GetExploreTask().Restart()),

        new("SETFPS", "frames", static (_, line) => Game.SetFPS?.Invoke(line.Number<int>())),
        new("Pause", "", static (_, _) => Game.IsPaused = true),
        new("Resume", "", static (_, _) => Game.IsPaused = false),
        new("APPRESUME", "", static (_, _) => Game.Network?.RequestWorldLogin()),
    ];
}
