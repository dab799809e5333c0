namespace Gloamhold.Server;

/// <summary>
/// Those who take part in something together with a hero: some forty from all towns who are about as strong.
/// Nothing runs for them; what each has done by now follows from the time.
/// </summary>
/// <param name="what">They do.</param>
/// <param name="apart">How little somebody goes with him, where another thing counts than strength.</param>
sealed class Participants(Ask ask, string what, Contender hero, Func<Contender, float>? apart = null)
{
    const int Others = 39;
    const float Zeal = 2.7f; // the larger, the more of all the best of them do

    Contender[]? _all;

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS company(player TEXT, what TEXT, rival INTEGER)");

    public IReadOnlyList<Contender> All => _all ??= Gather();

    /// <summary>They go home. Next time others come.</summary>
    public void Leave()
    {
        ask.Data.Run($"DELETE FROM company WHERE player = {ask.Player} AND what = {what}");
        _all = null;
    }

    /// <summary>What each of them has done by now. Some start slowly and some early, as they are.</summary>
    /// <param name="whole">What all of them together do until the end.</param>
    /// <param name="occasion">A number that no other occasion has.</param>
    /// <param name="elapsed">How much of the time has passed, from 0 to 1.</param>
    public (Contender Who, long Done)[] Standing(double whole, uint occasion, float elapsed)
    {
        float[] parts = [.. All.Select(one => MathF.Pow(Luck.Of(one.Id, occasion), Zeal))];
        double share = whole / Math.Max(1e-6, parts.Sum());
        return [.. All.Select((one, i) => (one, (long)(share * parts[i] * MathF.Pow(elapsed, .6f + .8f * Luck.Of(one.Id, occasion + 1)))))];
    }

    /// <summary>The hero's place among them.</summary>
    public static uint Place(long own, (Contender Who, long Done)[] others) => 1 + (uint)others.Count(other => other.Done > own);

    /// <summary>All who have done something, he too, the most first.</summary>
    public IEnumerable<(Contender Who, long Done)> Rank(long own, (Contender Who, long Done)[] others) =>
        others.Append((Who: hero, Done: own)).Where(static one => one.Done > 0).OrderByDescending(static one => one.Done);

    Contender[] Gather()
    {
        if (ask.Data.One($"SELECT count(*) FROM company WHERE player = {ask.Player} AND what = {what}", 0) == 0)
        {
            var nearest = Rivals.Everywhere(ask).OrderBy(apart ?? (rival => MathF.Abs(rival.Power - (float)hero.Power)));
            foreach (var rival in nearest.ThenBy(rival => Luck.Of(rival.Id, (uint)ask.Day)).Take(Others))
                ask.Data.Run($"INSERT INTO company VALUES({ask.Player}, {what}, {rival.Id})");
        }
        return [.. ask.Data.Rows($"SELECT rival FROM company WHERE player = {ask.Player} AND what = {what}", static row => (uint)row.GetInt64(0))
            .Select(id => Rivals.Find(ask, id)).OfType<Contender>()];
    }
}
