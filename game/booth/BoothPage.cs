namespace Gloamhold;

/// <summary>A game of luck in the booth: one page of it, which holds its parts by name.</summary>
abstract class BoothPage : Component
{
    protected const float AuraTurns = 24; // seconds

    /// <summary>How it goes, as a text's id, and all that it may bring.</summary>
    public abstract (string Rules, IEnumerable<Prospect> Odds) Luck { get; }

    protected static GameApplication Game => GameApplication.Instance;

    protected static uiManager Windows => Game.Windows;

    protected static DataManager Data => Game.Data;

    protected static Player Hero => Game.GetPlayer()!;

    /// <summary>Says all that the page shows.</summary>
    public abstract void Refresh();

    protected static System.Numerics.Vector3 Around(int place, int places, float radius) =>
        new(MathF.Sin(place * MathF.Tau / places) * radius, MathF.Cos(place * MathF.Tau / places) * radius, 0);
}
