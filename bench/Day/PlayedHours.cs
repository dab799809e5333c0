namespace Gloamhold.Bench;

/// <summary>Measures what a simulated player finds in an hour of play.</summary>
static class PlayedHours
{
    const int Heroes = 4, Layers = 10; // ten layers, because one of them has a boss

    /// <summary>Returns what an hour of play brings, and the number of layers that the hero passes in it.</summary>
    public static (ItemTotals Gains, double Layers) MeasureHour(ProvingGround ground, int from)
    {
        from = Math.Min(from, (int)DataManager.Instance().GetGameConfig()._maxMapLevel - Layers); // the hero must not pass the last layer, because the first one follows it
        var gains = new ItemTotals();
        double minutes = 0;
        int layers = 0;
        for (int hero = 0; hero < Heroes; hero++)
        {
            ground.Game.SetServerTime(JourneyRun.Thursday);
            ground.Game.Seed(hero);
            var newcomer = new Newcomer(ground, hasty: hero % 2 == 1);
            var found = new ItemTotals();
            uint[] countedIds = [.. ItemTotals.Groups.Where(static group => group.Name is not ("gold" or "energy")).SelectMany(static group => group.Ids)];
            long[] had = new long[countedIds.Length];
            bool isCounting = false;
            newcomer.Passed += () =>
            {
                ground.Game.GetPlayer()!._fMultiEventTime.data = 0; // removes the bonus time of events, because a plain hour is wanted
                for (int i = 0; i < countedIds.Length; i++)
                {
                    long has = ground.Game.GetPlayer()!.GetItemAmount(countedIds[i]);
                    if (isCounting && ground.Game.IsInGame && has > had[i]) // items that come in the town are bought or mined, not found
                        found.Add(countedIds[i], has - had[i]);
                    had[i] = has;
                }
            };
            foreach (var statistics in newcomer.Play(Layers + 1, from))
            {
                if (isCounting)
                {
                    minutes += statistics.Minutes;
                    layers++;
                    found.Add(Resource.Gold, statistics.Earned.Values.Sum());
                }
                isCounting = true; // the first layer doesn't count: there the hero gets all rewards that a typical hero has never claimed
            }
            gains.Add(found);
        }
        return (new ItemTotals().Add(gains, 60 / minutes), layers * 60 / minutes);
    }
}
