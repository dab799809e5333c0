namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Tells the player what the mines have dug, once he is in the town and no dialog is open. More than an hour's work is also shown as flying icons.</summary>
    internal void ShowMineYields(Player hero)
    {
        if (hero._untoldYields.Count == 0 || IsAtTitle || !Windows.IsOpen<uiHome>() || Windows.HasDialog())
            return;
        var largeYields = hero.Mines.Where(mine => hero._untoldYields.GetValueOrDefault(mine.Metal) > mine.GetHourly()).ToArray();
        foreach (var mine in largeYields)
            Windows.Of<uiHome>().FlyMetal(mine, hero._untoldYields[mine.Metal]);
        if (largeYields.Length > 0)
            Windows.HintText("@dugMeanwhile");
        foreach (var (metal, count) in hero._untoldYields)
            Rewarded?.Invoke(metal, count);
        hero._untoldYields.Clear();
    }
}
