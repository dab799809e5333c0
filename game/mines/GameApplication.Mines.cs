namespace Gloamhold;

// What his miners have dug, as he hears of it.
public sealed partial class GameApplication
{
    /// <summary>Tells him in the town; who fights or reads is left in peace. A minute's work is a word, a night's work is seen.</summary>
    internal void TellOfMines(Player hero)
    {
        if (hero._dug.Count == 0 || IsAtTitle || !Windows.IsOpen<uiHome>() || Windows.HasDialog())
            return;
        var much = hero.Mines.Where(mine => hero._dug.GetValueOrDefault(mine.Metal) > mine.GetHourly()).ToArray();
        foreach (var mine in much)
            Windows.Of<uiHome>().Deliver(mine, hero._dug[mine.Metal]);
        if (much.Length > 0)
            Windows.HintText("@dugMeanwhile");
        foreach (var (metal, count) in hero._dug)
            Rewarded?.Invoke(metal, count);
        hero._dug.Clear();
    }
}
