namespace Gloamhold;

/// <summary>The first three of a ranking, in the template "podiums".</summary>
sealed class Podium(Widget[] stands)
{
    (PlayerInfo? Player, string? Value)[]? _best; // null until the first ranking is shown

    /// <param name="ranking">The players, the best first.</param>
    /// <param name="towns">True to show the town of players from other towns beside the value. There is only room for both if the value is a number.</param>
    public void Show(IEnumerable<PlayerInfo> ranking, Func<PlayerInfo, string> value, bool towns = true)
    {
        (PlayerInfo? Player, string? Value)[] best = [.. ranking.Take(RankLines.Podium).Select(one => (one, ValueOf(one)))];
        if (_best is not null && best.SequenceEqual(_best))
            return; // dressing the figures is slow
        _best = best;
        foreach (var (i, stand) in stands.Index())
            RankLines.Stand(stand, best.ElementAtOrDefault(i).Player, i + 1, best.ElementAtOrDefault(i).Value ?? "");

        string ValueOf(PlayerInfo one) => towns && RankLines.TownOf(one._serverid) is { Length: > 0 } town ? $"{value(one)} · {town}" : value(one);
    }
}
