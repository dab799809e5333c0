namespace Gloamhold.Server;

/// <summary>The heroes who are played on this machine, as their requests describe them. What one request leaves out, an earlier one has told.</summary>
static class Guests
{
    public static void Prepare(Database data)
    {
        data.Run($"""
            CREATE TABLE IF NOT EXISTS guest(player TEXT PRIMARY KEY, id INTEGER, name TEXT, face INTEGER, frame INTEGER,
                level INTEGER, vip INTEGER, layer INTEGER, power INTEGER, build TEXT, town INTEGER DEFAULT 1)
            """);
        if (data.One($"SELECT count(*) FROM pragma_table_info('guest') WHERE name = 'town'", 0) == 0)
            data.Run($"ALTER TABLE guest ADD town INTEGER DEFAULT 1"); // all lived in the first one
    }

    /// <summary>Takes note of what a request tells of the hero who asks, and gives all that is known of him.</summary>
    public static Guest Note(Ask ask)
    {
        var known = Rows(ask, $"SELECT * FROM guest WHERE player = {ask.Player}").FirstOrDefault() ?? new(ask.Player, ask.Town, "", 0, "", 1, 22, 1, 0, 1, 0);
        var now = known with
        {
            Town = ask.Town,
            // If it is no text, it tells of something that he owns.
            Build = (ask.Body["look"] ?? ask.Body["data"]) is { } build && build.IsText() && build.Text().Length > 0 ? build.Text() : known.Build,
            Id = Told(known.Id, "playerid", "idplayer"),
            Name = ask.Text("playername") is { Length: > 0 } name ? name : known.Name,
            Face = Told(known.Face, "face", "faceid"),
            Frame = Told(known.Frame, "frame", "boardid", "frameid"),
            Level = Told(known.Level, "playerlev"),
            Vip = Told(known.Vip, "viplev"),
            Layer = Told(known.Layer, "maplv"),
            Power = Told(known.Power, "power"),
        };
        if (now != known)
            ask.Data.Run($"""
                INSERT OR REPLACE INTO guest VALUES({ask.Player}, {now.Id}, {now.Name}, {now.Face}, {now.Frame},
                    {now.Level}, {now.Vip}, {now.Layer}, {now.Power}, {now.Build}, {now.Town})
                """);
        return now;

        uint Told(uint otherwise, params string[] keys) => keys.Select(key => ask.Body[key]).FirstOrDefault(static told => told is not null).As(otherwise);
    }

    /// <summary>All of whom it is known how they look.</summary>
    public static List<Guest> All(Ask ask) => Rows(ask, $"SELECT * FROM guest WHERE build <> ''");

    /// <summary>All but the one who asks.</summary>
    public static IEnumerable<Guest> Others(Ask ask) => All(ask).Where(guest => guest.Player != ask.Player);

    /// <summary>One of them by his number; the hero who asks is one too.</summary>
    public static Guest? Find(Ask ask, uint id) => Rows(ask, $"SELECT * FROM guest WHERE id = {id} AND build <> '' ORDER BY player = {ask.Player} DESC").FirstOrDefault();

    static List<Guest> Rows(Ask ask, FormattableString question) => ask.Data.Rows(question, static row =>
    {
        return new Guest(row.GetString(0), At(10), row.GetString(9), At(1), row.GetString(2), At(3), At(4), At(5), At(6), At(7), At(8));

        uint At(int column) => (uint)row.GetInt64(column);
    });
}
