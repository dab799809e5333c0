namespace Gloamhold;

/// <summary>The base of the booth's pages: the wheel, the summons and the artifact draw.</summary>
abstract class BoothPage : Component
{
    protected const float AuraTurns = 24;

    /// <summary>The text id of the rules, and all possible prizes.</summary>
    public abstract (string Rules, IEnumerable<Prospect> Odds) Luck { get; }

    protected static GameApplication Game => GameApplication.Instance;

    protected static uiManager Windows => Game.Windows;

    protected static DataManager Data => Game.Data;

    protected static Player Hero => Game.GetPlayer()!;

    /// <summary>Shows the current state.</summary>
    public abstract void Refresh();

    protected static System.Numerics.Vector3 Around(int place, int places, float radius) =>
        new(MathF.Sin(place * MathF.Tau / places) * radius, MathF.Cos(place * MathF.Tau / places) * radius, 0);
}
