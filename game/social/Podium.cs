namespace Gloamhold;

/// <summary>The first three of a ranking, in the template "podiums".</summary>
sealed class Podium(Widget[] stands)
{
    (PlayerInfo? Player, string? Value)[]? _best; // nobody has been shown yet

    /// <param name="ranking">The best first.</param>
    public void Show(IEnumerable<PlayerInfo> ranking, Func<PlayerInfo, string> value)
    {
        (PlayerInfo? Player, string? Value)[] best = [.. ranking.Take(RankLines.Podium).Select(one => (one, value(one)))];
        if (_best is not null && best.SequenceEqual(_best))
            return; // to dress them takes a while
        _best = best;
        foreach (var (i, stand) in stands.Index())
            RankLines.Stand(stand, best.ElementAtOrDefault(i).Player, i + 1, best.ElementAtOrDefault(i).Value ?? "");
    }
}
