namespace Gloamhold;

// What all fights share.
public sealed partial class GameApplication
{
    readonly Dice _random = new(Environment.TickCount);

    /// <summary>Dice of the rules.</summary>
    public Dice GetRandom() => _random;

    /// <summary>The other dice of the rules, for what many throw at once.</summary>
    public Dice Chance { get; } = new(Environment.TickCount + 1);

    /// <summary>From here on chance repeats itself.</summary>
    public void Seed(int seed)
    {
        _random.Seed(seed);
        Chance.Seed(seed);
        Scene.Dice.Seed(seed);
    }

    public FightMode Mode { get; set; }

    /// <summary>The fight that is on, on a layer or elsewhere.</summary>
    public Clash? Fight => Run?.Fight ?? (Clash?)_pvp?.Duel;

    /// <summary>Which kinds of advantages count at all. The server can switch off single ones.</summary>
    public readonly bool[] _bSwitchRight = [.. Enumerable.Repeat(true, (int)eAddonEffectType.eAETMax)];

    /// <summary>A run through the dungeon is under way.</summary>
    public bool IsInGame => Mode == FightMode.Dungeon;

    /// <summary>Lets something happen as if he were on a layer: what only counts there counts, and what he finds goes into the bag that he carries.</summary>
    public void AsOnLayer(Action happens)
    {
        var mode = Mode;
        Mode = FightMode.Dungeon;
        GetPlayer()!.ResetPackageOpenFlag(true);
        try
        {
            happens();
        }
        finally
        {
            Mode = mode;
            GetPlayer()!.ResetPackageOpenFlag(IsInGame);
        }
    }

    /// <summary>A lesson holds the fight until the player has read it.</summary>
    public bool IsHeldByLesson { get; set; }

    /// <summary>Where numbers over the fighters are shown, while there is a picture.</summary>
    public FloatingTexts? Numbers { get; set; }

    /// <summary>Somebody sees the fights, be it that a camera is on or that one soon will be. Only then they show more than their rules need.</summary>
    public bool IsWatched => Title is not null || Scene.Cameras.Count > 0;

    /// <summary>Whose blow lands at this very moment.</summary>
    public IRole? Striker { get; set; }

    public void ShakeCamera(float strength = 1) => CameraRig.ShakeAll(Scene, strength);
}
