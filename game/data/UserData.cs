using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The content of a save: the hero, and the layer on which he is.</summary>
public sealed partial class UserData
{
    /// <summary>The hero; null until one is created.</summary>
    public Player? Hero { get; set; }

    /// <summary>The layer as JSON; empty if the hero is not in the dungeon.</summary>
    public string _mapdata = "";

    /// <summary>Reads a save that <see cref="Pack"/> has made, and continues with its player id.</summary>
    /// <exception cref="Exception">The save is damaged or incomplete.</exception>
    public static UserData Read(byte[] file)
    {
        var save = Read(file, out string playerId);
        SaveUUID(playerId); // only after everything could be read
        return save;
    }

    /// <summary>Reads a save without changing the current player id.</summary>
    /// <param name="playerId">The player id in the save.</param>
    public static UserData Read(byte[] file, out string playerId)
    {
        var entries = Entries.Read(file);
        playerId = PlayerIdOf(entries);
        string hero = entries.Get<string>("PlayerContext"), layer = entries.Get<string>("_mapdata");
        return new()
        {
            Hero = hero.Length > 0 ? ReadHero(Decrypt(hero, playerId)) : null,
            _mapdata = Decrypt(layer, playerId) is { Length: > 0 } text ? text : layer, // a damaged layer doesn't cost the hero: the player is told when he wants to continue there
        };
    }

    /// <summary>Reads only who the hero in a save is. If the server has never given him a recovery code, the player id replaces it.</summary>
    /// <exception cref="Exception">The save is damaged or incomplete.</exception>
    internal static KnownHero ReadHeroInfo(byte[] file)
    {
        var entries = Entries.Read(file);
        string playerId = PlayerIdOf(entries);
        var who = KnownHero.Parse(Decrypt(entries.Get<string>(HeroInfoEntry), playerId)) ?? throw new InvalidDataException("Nobody is in it.");
        return who.Code.Length > 0 ? who : who with { Code = playerId };
    }

    /// <summary>Collects the data of the save, and returns a function that any thread can call to make the file. Returns null without a hero, and while he tries out a floor plan.</summary>
    public Func<byte[]>? Pack()
    {
        if (Hero is null || GameApplication.Instance.GetGameMap()?.IsTrial == true)
            return null;
        if (GameApplication.Instance.Run?.Pack() is { } layer)
            _mapdata = layer;
        var hero = new JsonObject();
        Hero.ToJson(hero, bSynch: false);
        string map = _mapdata, playerId = GetUUID(), who = KnownHero.Of(Hero, Network.RecoveryCode).ToString();
        return () =>
        {
            var entries = new Entries();
            entries.Set("version1", CommonDefine._version1);
            entries.Set("version2", CommonDefine._version2);
            entries.Set("version3", CommonDefine._version3);
            entries.Set("PlayerContext", Encrypt(hero.Write(), playerId));
            entries.Set("_mapdata", map.Length > 0 ? Encrypt(map, playerId) : "");
            entries.Set(UuidEntry, playerId);
            entries.Set(HeroInfoEntry, Encrypt(who, playerId));
            return entries.Write();
        };
    }

    static string PlayerIdOf(Entries save) => save.Has(UuidEntry) && save.Get<string>(UuidEntry) is { Length: > 0 } own ? own : GetUUID();

    static Player ReadHero(string json)
    {
        if (json.Length == 0)
            throw new JsonException("The hero can't be read."); // an empty text would make a new hero
        var hero = new Player();
        hero.Create(json);
        return hero;
    }
}
