namespace Gloamhold.Bench;

/// <summary>What somebody finds who plays on his layers.</summary>
static class PlayedHours
{
    const int Heroes = 4, Layers = 10; // one of them has a boss

    /// <summary>What an hour gives, and the layers that he goes down in it.</summary>
    public static (Pile Gains, double Layers) Play(ProvingGround ground, int from)
    {
        from = Math.Min(from, (int)DataManager.Instance().GetGameConfig()._maxMapLevel - Layers); // below the last layer waits the first one
        var gains = new Pile();
        double minutes = 0;
        int layers = 0;
        for (int hero = 0; hero < Heroes; hero++)
        {
            ground.Game.SetServerTime(JourneyRun.Thursday);
            ground.Game.Seed(hero);
            var newcomer = new Newcomer(ground, hasty: hero % 2 == 1);
            var found = new Pile();
            uint[] things = [.. Pile.Kinds.Where(static kind => kind.Name is not ("gold" or "energy")).SelectMany(static kind => kind.Ids)];
            long[] had = new long[things.Length];
            bool counts = false;
            newcomer.Passed += () =>
            {
                ground.Game.GetPlayer()!._fMultiEventTime.data = 0; // he pours it away: a plain hour is wanted
                for (int i = 0; i < things.Length; i++)
                {
                    long has = ground.Game.GetPlayer()!.GetItemAmount(things[i]);
                    if (counts && ground.Game.IsInGame && has > had[i]) // what comes at home is bought, or out of his mines
                        found.Add(things[i], has - had[i]);
                    had[i] = has;
                }
            };
            foreach (var story in newcomer.Play(Layers + 1, from))
            {
                if (counts)
                {
                    minutes += story.Minutes;
                    layers++;
                    found.Add(Resource.Gold, story.Earned.Values.Sum());
                }
                counts = true; // on the first layer he is given all that a typical hero has never claimed
            }
            gains.Add(found);
        }
        return (new Pile().Add(gains, 60 / minutes), layers * 60 / minutes);
    }
}
