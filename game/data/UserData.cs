using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>What a save holds: the hero, and the layer that he is on.</summary>
public sealed partial class UserData
{
    /// <summary>Who plays; null until a hero sets out.</summary>
    public Player? Hero { get; set; }

    /// <summary>The layer's JSON; nothing outside the dungeon.</summary>
    public string _mapdata = "";

    /// <summary>Reads what <see cref="Pack"/> made. Who plays is now the player to whom it belongs.</summary>
    /// <exception cref="Exception">It is damaged, or not whole.</exception>
    public static UserData Read(byte[] file)
    {
        var save = Read(file, out string player);
        SaveUUID(player); // not before all has proved readable
        return save;
    }

    /// <summary>The same for a save in which somebody only looks.</summary>
    /// <param name="player">The id of the player to whom it belongs.</param>
    public static UserData Read(byte[] file, out string player)
    {
        var entries = Entries.Read(file);
        player = PlayerOf(entries);
        string hero = entries.Get<string>("PlayerContext"), layer = entries.Get<string>("_mapdata");
        return new()
        {
            Hero = hero.Length > 0 ? Revive(Decrypt(hero, player)) : null,
            _mapdata = Decrypt(layer, player) is { Length: > 0 } text ? text : layer, // a damaged one costs no hero: he hears of it when he would wake up there
        };
    }

    /// <summary>Who waits in a save, without all that he has. By the player's id he is found where the world has never told a code for him.</summary>
    /// <exception cref="Exception">It is damaged, or not whole.</exception>
    internal static KnownHero ReadWho(byte[] file)
    {
        var entries = Entries.Read(file);
        string player = PlayerOf(entries);
        var who = KnownHero.Parse(Decrypt(entries.Get<string>(WhoEntry), player)) ?? throw new InvalidDataException("Nobody is in it.");
        return who.Code.Length > 0 ? who : who with { Code = player };
    }

    /// <summary>Takes the whole save as it is now, and gives what makes a file of it on any thread; null without a hero, or while nothing shall stay of what he does: nothing is ever written over one.</summary>
    public Func<byte[]>? Pack()
    {
        if (Hero is null || GameApplication.Instance.GetGameMap()?.IsTrial == true)
            return null;
        if (GameApplication.Instance.Run?.Pack() is { } layer)
            _mapdata = layer;
        var hero = new JsonObject();
        Hero.ToJson(hero, false);
        string map = _mapdata, player = GetUUID(), who = KnownHero.Of(Hero, Network.RecoveryCode).ToString();
        return () =>
        {
            var entries = new Entries();
            entries.Set("version1", CommonDefine._version1);
            entries.Set("version2", CommonDefine._version2);
            entries.Set("version3", CommonDefine._version3);
            entries.Set("PlayerContext", Encrypt(hero.Write(), player));
            entries.Set("_mapdata", map.Length > 0 ? Encrypt(map, player) : "");
            entries.Set(UuidEntry, player);
            entries.Set(WhoEntry, Encrypt(who, player));
            return entries.Write();
        };
    }

    static string PlayerOf(Entries save) => save.Has(UuidEntry) && save.Get<string>(UuidEntry) is { Length: > 0 } own ? own : GetUUID();

    static Player Revive(string json)
    {
        if (json.Length == 0)
            throw new JsonException("The hero can't be read."); // of nothing a new one would be made
        var hero = new Player();
        hero.Create(json);
        return hero;
    }
}
