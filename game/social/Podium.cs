namespace Gloamhold;

/// <summary>The first three of a ranking, in the template "podiums".</summary>
sealed class Podium(Widget[] stands)
{
    (PlayerInfo? Player, string? Value)[]? _shownPlayers; // null until the first ranking is shown

    /// <param name="ranking">The players, the best first.</param>
    /// <param name="showsTowns">True to show the town of players from other towns beside the value. There is only room for both if the value is a number.</param>
    public void Show(IEnumerable<PlayerInfo> ranking, Func<PlayerInfo, string> value, bool showsTowns = true)
    {
        (PlayerInfo? Player, string? Value)[] best = [.. ranking.Take(RankLines.PodiumPlaces).Select(one => (one, ValueOf(one)))];
        if (_shownPlayers is not null && best.SequenceEqual(_shownPlayers))
            return; // dressing the figures is slow
        _shownPlayers = best;
        foreach (var (i, stand) in stands.Index())
            RankLines.ShowOnStand(stand, best.ElementAtOrDefault(i).Player, i + 1, best.ElementAtOrDefault(i).Value ?? "");

        string ValueOf(PlayerInfo one) => showsTowns && RankLines.NameOfOtherTown(one._serverid) is { Length: > 0 } town ? $"{value(one)} · {town}" : value(one);
    }
}
