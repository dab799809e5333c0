namespace Gloamhold.Server;

/// <summary>The heroes who are played on this machine, as described by their latest requests.</summary>
static class PlayedHeroTable
{
    public static void Prepare(Database data)
    {
        data.Run($"""
            CREATE TABLE IF NOT EXISTS guest(player TEXT PRIMARY KEY, id INTEGER, name TEXT, face INTEGER, frame INTEGER,
                level INTEGER, vip INTEGER, layer INTEGER, power INTEGER, build TEXT, town INTEGER DEFAULT 1)
            """);
        if (data.FirstValue($"SELECT count(*) FROM pragma_table_info('guest') WHERE name = 'town'", 0) == 0)
            data.Run($"ALTER TABLE guest ADD town INTEGER DEFAULT 1"); // before this column existed, all heroes lived in town 1
    }

    /// <summary>Saves what a request tells about the player's hero, and returns all that is known about him.</summary>
    public static PlayedHero Update(Ask ask)
    {
        var known = Rows(ask, $"SELECT * FROM guest WHERE player = {ask.Player}").FirstOrDefault() ?? new(ask.Player, ask.Town, Build: "", Id: 0, Name: "", Face: 1, Frame: 22, Level: 1, Vip: 0, Layer: 1, Power: 0);
        var updated = known with
        {
            Town = ask.Town,
            // Only a text is a build: requests about a ride send its data under the same key.
            Build = (ask.Body["look"] ?? ask.Body["data"]) is { } build && build.IsText() && build.Text().Length > 0 ? build.Text() : known.Build,
            Id = ReadNumber(known.Id, "playerid", "idplayer"),
            Name = ask.Text("playername") is { Length: > 0 } name ? name : known.Name,
            Face = ReadNumber(known.Face, "face", "faceid"),
            Frame = ReadNumber(known.Frame, "frame", "boardid", "frameid"),
            Level = ReadNumber(known.Level, "playerlev"),
            Vip = ReadNumber(known.Vip, "viplev"),
            Layer = ReadNumber(known.Layer, "maplv"),
            Power = ReadNumber(known.Power, "power"),
        };
        if (updated != known)
            ask.Data.Run($"""
                INSERT OR REPLACE INTO guest VALUES({ask.Player}, {updated.Id}, {updated.Name}, {updated.Face}, {updated.Frame},
                    {updated.Level}, {updated.Vip}, {updated.Layer}, {updated.Power}, {updated.Build}, {updated.Town})
                """);
        return updated;

        uint ReadNumber(uint otherwise, params string[] keys) => keys.Select(key => ask.Body[key]).FirstOrDefault(static told => told is not null).As(otherwise);
    }

    /// <summary>Returns all heroes whose build is known.</summary>
    public static List<PlayedHero> All(Ask ask) => Rows(ask, $"SELECT * FROM guest WHERE build <> ''");

    public static IEnumerable<PlayedHero> Others(Ask ask) => All(ask).Where(hero => hero.Player != ask.Player);

    /// <summary>Returns a hero by his id, or null if there is none with a known build. The player's own hero has priority.</summary>
    public static PlayedHero? Find(Ask ask, uint id) => Rows(ask, $"SELECT * FROM guest WHERE id = {id} AND build <> '' ORDER BY player = {ask.Player} DESC").FirstOrDefault();

    static List<PlayedHero> Rows(Ask ask, FormattableString question) => ask.Data.Rows(question, static row =>
    {
        return new PlayedHero(Player: row.GetString(0), Town: At(10), Build: row.GetString(9), Id: At(1), Name: row.GetString(2), Face: At(3), Frame: At(4), Level: At(5), Vip: At(6), Layer: At(7), Power: At(8));

        uint At(int column) => (uint)row.GetInt64(column);
    });
}
