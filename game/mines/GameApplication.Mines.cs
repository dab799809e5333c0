namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Tells the player what the mines have dug, once he is in the town and no dialog is open. More than an hour's work is also shown as flying icons.</summary>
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
