namespace Gloamhold;

/// <summary>The first three of a ranking, in the template "podiums".</summary>
sealed class Podium(Widget[] stands)
{
    PlayerInfo[]? _best; // nobody has been shown yet

    /// <param name="ranking">The best first.</param>
    public void Show(IEnumerable<PlayerInfo> ranking, Func<PlayerInfo, string> value)
    {
        PlayerInfo[] best = [.. ranking.Take(RankLines.Podium)];
        if (_best is not null && best.SequenceEqual(_best))
            return; // to dress them takes a while
        _best = best;
        foreach (var (i, stand) in stands.Index())
            RankLines.Stand(stand, best.ElementAtOrDefault(i), i + 1, i < best.Length ? value(best[i]) : "");
    }
}
