namespace Gloamhold.Server;

/// <summary>The rivals: made-up heroes whom nobody plays. The database only holds which of them the hero has met.</summary>
public static class Rivals
{
    const int MeetingDays = 7; // days for which a rival stays as he was when the hero met him
    const int NameShift = 331;
    const uint FaceCount = 11, FirstFrame = 22, FrameCount = 4, LaurelFrame = 201, CrownFrame = 206;

    static DataManager Tables => DataManager.Instance();

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS met(player TEXT, id INTEGER, day INTEGER, PRIMARY KEY(player, id))");

    public static Contender[] InOwnTown(Ask ask) => InTown(ask, ask.Town);

    public static IEnumerable<Contender[]> InOtherTowns(Ask ask) => Enumerable.Range(1, Towns.TownCount).Where(town => town != ask.Town).Select(town => InTown(ask, (uint)town));

    public static IEnumerable<Contender> InAllTowns(Ask ask) => InOtherTowns(ask).SelectMany(static town => town).Concat(InOwnTown(ask));

    /// <summary>Returns the rivals of a town, and the other heroes of this machine who live there.</summary>
    public static Contender[] OtherHeroesIn(Ask ask, uint town) => [.. InTown(ask, town), .. PlayedHeroTable.Others(ask).Where(hero => hero.Town == town)];

    static Contender[] InTown(Ask ask, uint town)
    {
        var met = ask.Data.Rows($"SELECT id, day FROM met WHERE player = {ask.Player} AND day BETWEEN {ask.Day - MeetingDays + 1} AND {ask.Day}",
                static row => Career.Of((uint)row.GetInt64(0), row.GetInt32(1)))
            .OfType<Career>().Where(one => Career.TownOf(one.Id) == town)
            .OrderByDescending(static one => one.Id).DistinctBy(static one => one.Slot) // the hero may also have met the retired rival who held the same slot before
            .ToDictionary(static one => one.Slot);
        return [.. Enumerable.Range(0, Tables._arrTypicalHero.Count > 0 ? Career.RivalsPerTown : 0)
            .Select(slot => ToContender(met.TryGetValue(slot, out var known) ? known : Career.At(town, slot, ask.Day), ask.Language))];
    }

    /// <summary>Returns a rival, even a retired one, or a hero of this machine by his id; null if there is none.</summary>
    public static Contender? Find(Ask ask, uint id)
    {
        if (Career.TownOf(id) == 0)
            return PlayedHeroTable.Find(ask, id);
        int seen = ask.Data.FirstValue($"SELECT day FROM met WHERE player = {ask.Player} AND id = {id} AND day BETWEEN {ask.Day - MeetingDays + 1} AND {ask.Day}", ask.Day);
        return Tables._arrTypicalHero.Count > 0 && Career.Of(id, seen) is { } career ? ToContender(career, ask.Language) : null;
    }

    /// <summary>Saves that the hero has looked at a rival or fought him. The rival then stays as he is for a week.</summary>
    public static void SaveMeeting(Ask ask, Contender rival) => ask.Data.Run($"""
        INSERT INTO met VALUES({ask.Player}, {rival.Id}, {ask.Day})
        ON CONFLICT DO UPDATE SET day = excluded.day WHERE day NOT BETWEEN {ask.Day - MeetingDays + 1} AND {ask.Day}
        """);

    static Contender ToContender(Career career, Language language)
    {
        var (names, typicalHeroes) = (Tables._arrRivalName, Tables._arrTypicalHero);
        int layer = career.Layer, gearLayer = Math.Clamp((int)(layer * (.92f + .16f * career.GetRandom(10))), 1, typicalHeroes.Count);
        int nameIndex = career.Slot + (int)Career.TownOf(career.Id) * NameShift; // shifted for each town, because otherwise the same names would appear in all of them
        var (typical, bynameIndex, firstNameIndex) = (typicalHeroes[gearLayer - 1], nameIndex % names.Count, nameIndex / names.Count * 2 + career.Generation % 2);
        uint vip = (uint)(18 * MathF.Pow(career.GetRandom(11), 3));
        uint frame = vip >= 17 ? CrownFrame : vip >= 13 ? LaurelFrame : FirstFrame + (uint)(FrameCount * MathF.Pow(career.GetRandom(12), 2));
        return new(career.Id, names[firstNameIndex % names.Count].CombineWith(names[bynameIndex], language), 1 + (uint)(FaceCount * career.GetRandom(13)), frame,
            typical._level, vip, (uint)layer, (uint)(typical._power * (.97f + .06f * career.GetRandom(14)) + RivalRides.PowerOf(career.Id, (uint)layer)), gearLayer);
    }
}
