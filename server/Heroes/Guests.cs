using Gloamhold.Engine;

namespace Gloamhold.Server;

/// <summary>The heroes who ask, as their requests describe them. What one request leaves out, an earlier one has told.</summary>
static class Guests
{
    public static void Prepare(Database data) => data.Run(
        $"CREATE TABLE IF NOT EXISTS guest(player TEXT PRIMARY KEY, id INTEGER, name TEXT, face INTEGER, frame INTEGER, level INTEGER, vip INTEGER, layer INTEGER, power INTEGER, build TEXT)");

    /// <summary>Takes note of what a request tells of the hero who asks, and gives all that is known of him.</summary>
    public static Contender Note(Ask ask)
    {
        var known = Find(ask) ?? new(0, "", 1, 22, 1, 0, 1, 0);
        var now = known with
        {
            Id = Told(known.Id, "playerid", "idplayer"),
            Name = ask.Text("playername") is { Length: > 0 } name ? name : known.Name,
            Face = Told(known.Face, "face", "faceid"),
            Frame = Told(known.Frame, "frame", "boardid", "frameid"),
            Level = Told(known.Level, "playerlev"),
            Vip = Told(known.Vip, "viplev"),
            Layer = Told(known.Layer, "maplv"),
            Power = Told(known.Power, "power"),
        };
        string build = ask.Body["data"].IsText() ? ask.Text("data") : ""; // else it tells of something that he owns
        if (now != known || build.Length > 0)
            ask.Data.Run($"""
                INSERT INTO guest VALUES({ask.Player}, {now.Id}, {now.Name}, {now.Face}, {now.Frame}, {now.Level}, {now.Vip}, {now.Layer}, {now.Power}, {build})
                ON CONFLICT DO UPDATE SET id = excluded.id, name = excluded.name, face = excluded.face, frame = excluded.frame, level = excluded.level,
                    vip = excluded.vip, layer = excluded.layer, power = excluded.power, build = CASE excluded.build WHEN '' THEN build ELSE excluded.build END
                """);
        return now;

        uint Told(uint otherwise, params string[] keys) => keys.Select(key => ask.Body[key]).FirstOrDefault(static told => told is not null).As(otherwise);
    }

    /// <summary>His own build, as he last sent it.</summary>
    public static string Build(Ask ask) => ask.Data.One($"SELECT build FROM guest WHERE player = {ask.Player}", "");

    static Contender? Find(Ask ask) => ask.Data.Rows($"SELECT * FROM guest WHERE player = {ask.Player}",
        static row => new Contender(At(row, 1), row.GetString(2), At(row, 3), At(row, 4), At(row, 5), At(row, 6), At(row, 7), At(row, 8))).FirstOrDefault();

    static uint At(System.Data.IDataRecord row, int column) => (uint)row.GetInt64(column);
}
