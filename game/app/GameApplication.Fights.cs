namespace Gloamhold;

// The state that all fights share.
public sealed partial class GameApplication
{
    readonly Dice _random = new(Environment.TickCount);

    /// <summary>Returns the random numbers for the rules of the game.</summary>
    public Dice GetRandom() => _random;

    /// <summary>A second series of random numbers for the rules, mainly for fights, which use many.</summary>
    public Dice Chance { get; } = new(Environment.TickCount + 1);

    /// <summary>Makes all random numbers repeatable from now on.</summary>
    public void Seed(int seed)
    {
        _random.Seed(seed);
        Chance.Seed(seed);
        Scene.Dice.Seed(seed);
    }

    public FightMode Mode { get; set; }

    /// <summary>The current fight, on a layer or elsewhere; null if there is none.</summary>
    public FightBase? Fight => Run?.Fight ?? (FightBase?)_pvp?.Duel;

    /// <summary>Which kinds of advantages are switched on, by <see cref="eAddonEffectType"/>. The server can switch off single ones.</summary>
    public readonly bool[] _bSwitchRight = [.. Enumerable.Repeat(true, (int)eAddonEffectType.eAETMax)];

    /// <summary>True while the hero is on a run through the dungeon.</summary>
    public bool IsInGame => Mode == FightMode.Dungeon;

    /// <summary>Runs an action as if the hero were on a layer: the advantages for layers count, and what he finds goes into the bag that he carries.</summary>
    public void AsOnLayer(Action action)
    {
        var mode = Mode;
        Mode = FightMode.Dungeon;
        GetPlayer()!.ResetPackageOpenFlag(bInGame: true);
        try
        {
            action();
        }
        finally
        {
            Mode = mode;
            GetPlayer()!.ResetPackageOpenFlag(IsInGame);
        }
    }

    /// <summary>True while a lesson stops the fight until the player has read it.</summary>
    public bool IsHeldByLesson { get; set; }

    /// <summary>Shows numbers above the fighters; null until a window provides it.</summary>
    public FloatingTexts? Numbers { get; set; }

    /// <summary>True if fights are visible, now or soon. Without that they leave out all models and effects.</summary>
    public bool IsWatched => Title is not null || Scene.Cameras.Count > 0;

    /// <summary>The fighter whose blow lands at this moment; null between blows.</summary>
    public IRole? Striker { get; set; }

    public void ShakeCamera(float strength = 1) => CameraRig.ShakeAll(Scene, strength);
}
