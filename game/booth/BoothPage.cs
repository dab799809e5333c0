namespace Gloamhold;

/// <summary>The base of the booth's pages: the wheel, the summons and the artifact draw.</summary>
abstract class BoothPage : Component
{
    protected const float AuraTurnSeconds = 24;

    /// <summary>The text id of the rules, and all possible prizes.</summary>
    public abstract (string Rules, IEnumerable<PossiblePrize> Odds) RulesAndPrizes { get; }

    protected static GameApplication Game => GameApplication.Instance;

    protected static uiManager Windows => Game.Windows;

    protected static DataManager Data => Game.Data;

    protected static Player Hero => Game.GetPlayer()!;

    public abstract void Refresh();

    protected static System.Numerics.Vector3 PointOnCircle(int place, int placeCount, float radius) =>
        new(MathF.Sin(place * MathF.Tau / placeCount) * radius, MathF.Cos(place * MathF.Tau / placeCount) * radius, 0);
}
