namespace Gloamhold.Desktop;

/// <summary>Draws all clips of the hero, a row each, in six moments.</summary>
static class HeroClipsShot
{
    const int Moments = 6;

    const string ArmedGear = "CAPE cape1 WEAPON sword2 LSHIELD knightshield", EmptyHands = "CAPE cape1 BACKWEAPON sword2", TorchGear = EmptyHands + " TORCH torch";

    static readonly Dictionary<string, (string Clip, string Gear)[]> _pictures = new()
    {
        ["heroidles"] =
        [
            ("IDLE", ArmedGear), ("IDLEATTACK", ArmedGear), ("IDLEWEAPON", ArmedGear), ("IDLENOWEAPON", EmptyHands), ("IDLEFIRE", TorchGear), ("IDLEFIRE2", TorchGear),
            ("RUN", TorchGear), ("RIDE", EmptyHands), ("DANCE", EmptyHands),
        ],
        ["heroblows"] =
        [
            ("ATTACK1", ArmedGear), ("ATTACK2", ArmedGear), ("ATTACK3", ArmedGear), ("DUNT", ArmedGear), ("ATTACKTHING", EmptyHands), // DUNT is a critical blow
            ("BEAT", ArmedGear), ("BEAT2", ArmedGear), ("STUN", ArmedGear), ("DEATH", ArmedGear),
        ],
        ["heroskills"] = [.. Enumerable.Range(1, 8).Select(static i => ($"SKILL{i}", ArmedGear))],
    };

    public static IEnumerable<string> Names => _pictures.Keys;

    public static void Build(Stage stage, Canvas canvas, WorldLibrary library, string picture)
    {
        var board = new Board(stage, canvas, width: 11.8f);
        foreach (var (row, (state, gear)) in _pictures[picture].Index())
        {
            var clip = library.Models["hero"].Clips[state];
            for (int i = 0; i < Moments; i++)
            {
                float time = TimeOf(clip, i);
                var figure = board.Place(72 + i * 116, 128 + row * 139, i == 0 ? state : $"{time:0.00}", yaw: -38).Add(new Figure(library.Models, "hero"));
                figure.Wear(gear);
                figure.Freeze(state, time / clip.Length);
            }
        }
    }

    /// <summary>Returns the time of a moment in a clip, in seconds. The moments are evenly spaced, but the third one of an attack shows the blow.</summary>
    static float TimeOf(Clip clip, int moment)
    {
        float blow = clip.TimeOf("OnAttack") ?? clip.TimeOf("OnSkillAttack") ?? 0;
        return blow == 0 ? clip.Length * moment / (clip.Loops ? Moments : Moments - 1)
            : moment < 3 ? blow * moment / 2 : blow + (clip.Length - blow) * (moment - 2) / (Moments - 2);
    }
}
