namespace Gloamhold.Server;

/// <summary>
/// The rivals who take part in an event together with the hero: 39 from all towns who are about as strong as he is.
/// Nothing runs in the background: what each of them has done by now is computed from the time.
/// </summary>
/// <param name="distance">Rates how badly a rival fits the hero: those with the lowest values take part. Null compares their power.</param>
sealed class Participants(Ask ask, string eventName, Contender hero, Func<Contender, float>? distance = null)
{
    const int RivalCount = 39;
    const float ActivityExponent = 2.7f; // the higher, the larger the share of the most active rivals

    Contender[]? _all;

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS company(player TEXT, what TEXT, rival INTEGER)");

    public IReadOnlyList<Contender> All => _all ??= ChooseRivals();

    /// <summary>Dismisses these rivals. Others are chosen the next time.</summary>
    public void Dismiss()
    {
        ask.Data.Run($"DELETE FROM company WHERE player = {ask.Player} AND what = {eventName}");
        _all = null;
    }

    /// <summary>Returns what each rival has done by now. Some do most of it early, and some late.</summary>
    /// <param name="total">The sum that all rivals reach at the end.</param>
    /// <param name="seed">Selects the random differences. No other event may use this number or the next one.</param>
    /// <param name="elapsed">The share of the event's time that has passed, from 0 to 1.</param>
    public (Contender Who, long Done)[] GetProgress(double total, uint seed, float elapsed)
    {
        float[] parts = [.. All.Select(one => MathF.Pow(FixedRandom.Of(one.Id, seed), ActivityExponent))];
        double share = total / Math.Max(1e-6, parts.Sum());
        return [.. All.Select((one, i) => (one, (long)(share * parts[i] * MathF.Pow(elapsed, .6f + .8f * FixedRandom.Of(one.Id, seed + 1)))))];
    }

    /// <summary>Returns the hero's place among the rivals, from 1.</summary>
    public static uint Place(long own, (Contender Who, long Done)[] others) => 1 + (uint)others.Count(other => other.Done > own);

    /// <summary>Returns all who have done something, the hero too, the best first.</summary>
    public IEnumerable<(Contender Who, long Done)> Rank(long own, (Contender Who, long Done)[] others) =>
        others.Append((Who: hero, Done: own)).Where(static one => one.Done > 0).OrderByDescending(static one => one.Done);

    Contender[] ChooseRivals()
    {
        if (ask.Data.FirstValue($"SELECT count(*) FROM company WHERE player = {ask.Player} AND what = {eventName}", 0) == 0)
        {
            var nearest = Rivals.InAllTowns(ask).OrderBy(distance ?? (rival => MathF.Abs(rival.Power - (float)hero.Power)));
            foreach (var rival in nearest.ThenBy(rival => FixedRandom.Of(rival.Id, (uint)ask.Day)).Take(RivalCount))
                ask.Data.Run($"INSERT INTO company VALUES({ask.Player}, {eventName}, {rival.Id})");
        }
        return [.. ask.Data.Rows($"SELECT rival FROM company WHERE player = {ask.Player} AND what = {eventName}", static row => (uint)row.GetInt64(0))
            .Select(id => Rivals.Find(ask, id)).OfType<Contender>()];
    }
}
