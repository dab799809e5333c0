namespace Gloamhold.Bench;

/// <summary>Prints for each race how many packets a runner without a plan and one with a plan collect, and how many each star takes.</summary>
static class RaceTrial
{
    const int Runs = 5;

    public static void Print()
    {
        using var ground = new ProvingGround();
        SampleHero.Enter(ground.Game);
        Console.WriteLine("race  packets   nearest first        a good way      1 star    2 stars    3 stars");
        foreach (var level in ground.Game.Data._dicSpecialLevelData.Values)
        {
            var map = new GameMap(level);
            var drop = ground.Game.Data.GetDropTableData(1701 + level._id * 10)!; // what a plain packet of this race contains
            uint packetAmount = Math.Max(drop._moneyMin, drop._uPetFoodsMin);
            int packets = map.Blocks.Count(static block => block.Kind == eBlockFuncType.eBFTypeResourcePacket);
            Console.WriteLine($"{level._id,4} {packets,8} {Run(foresight: 0)} {Run(foresight: 3)} {string.Join(' ', level._uTartget.Select(target => $"{target / packetAmount,10}"))}");

            string Run(int foresight)
            {
                var got = Enumerable.Range(0, Runs).Select(run => { ground.Game.GetRandom().Seed(run); return new RaceRunner(ground.Game, foresight > 0 ? foresight + run * 2 : 0).Run(level); }).Select(static race => (int)race.Collected).Order().ToArray();
                return $"{got[0] / packetAmount,7}-{got[^1] / packetAmount,-7} {new string('*', level.GetStar((uint)got[Runs / 2])),-3}";
            }
        }
    }
}
