using System.Text.Json;
using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What a save holds: the hero, and the layer that he is on.</summary>
public sealed partial class UserData
{
    /// <summary>Who plays; null until a hero sets out.</summary>
    public Player? Hero { get; set; }

    /// <summary>The layer's JSON; nothing outside the dungeon.</summary>
    public string _mapdata = "";

    /// <summary>Reads what <see cref="Pack"/> made.</summary>
    /// <exception cref="Exception">It is damaged, or not whole.</exception>
    public static UserData Read(byte[] file)
    {
        var entries = Entries.Read(file);
        string player = entries.Has(UuidEntry) && entries.Get<string>(UuidEntry) is { Length: > 0 } own ? own : GetUUID();
        var save = new UserData { Hero = Text("PlayerContext") is { Length: > 0 } hero ? Revive(hero) : null, _mapdata = Text("_mapdata") };
        SaveUUID(player); // not before all has proved readable
        return save;

        string Text(string name)
        {
            if (entries.Get<string>(name) is not { Length: > 0 } hidden)
                return "";
            string text = Decrypt(hidden, player);
            return Json.Parse(text) is null ? throw new JsonException($"{name} is empty.") : text;
        }
    }

    /// <summary>Takes the whole save as it is now, and gives what makes a file of it on any thread; null without a hero: nothing is ever written over one.</summary>
    public Func<byte[]>? Pack()
    {
        if (Hero is null)
            return null;
        if (GameApplication.Instance.Run?.Pack() is { } layer)
            _mapdata = layer;
        var hero = new JsonObject();
        Hero.ToJson(hero, false);
        string map = _mapdata, player = GetUUID();
        return () =>
        {
            var entries = new Entries();
            entries.Set("version1", CommonDefine._version1);
            entries.Set("version2", CommonDefine._version2);
            entries.Set("version3", CommonDefine._version3);
            entries.Set("PlayerContext", Encrypt(hero.Write(), player));
            entries.Set("_mapdata", map.Length > 0 ? Encrypt(map, player) : "");
            entries.Set(UuidEntry, player);
            return entries.Write();
        };
    }

    static Player Revive(string json)
    {
        var hero = new Player();
        hero.Create(json);
        return hero;
    }
}
