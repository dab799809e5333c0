using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A pet, a ride or a skin that the world shows to heroes who have been so deep, each of them so often.</summary>
/// <param name="Texts">
/// Who it is, a line about it, what it gives and where it can be had: each a text's id, the text itself, or the text in all languages between semicolons.
/// </param>
public sealed record Showcase(uint Id, uint Layer, uint Times, string[] Texts, ActorKind Kind, uint Actor)
{
    static DataManager Data => DataManager.Instance();

    /// <summary>Its model, out of the game's own tables: no name from elsewhere is looked up. Null if nobody knows it.</summary>
    public string? Model => Kind switch
    {
        ActorKind.Pet => Data.GetPetData(Actor)?._strPrefab,
        ActorKind.Ride => Data.GetRideData(Actor)?._prefab[0],
        ActorKind.Skin => Data.GetSkinData(Actor)?._prefab,
        _ => null,
    };

    /// <summary>Null if it shows nobody whom the game knows.</summary>
    public static Showcase? Read(JsonNode? told)
    {
        if (told?["type"].Text().Split('_') is [var kind, var actor] && Enum.TryParse(kind, out ActorKind known) && uint.TryParse(actor, CultureInfo.InvariantCulture, out uint id))
        {
            string[] texts = [told["title"].Text(), told["desc"].Text(), told["bottom1"].Text(), told["bottom2"].Text()];
            var read = new Showcase(told["id"].As(0u), told["maplv"].As(0u), told["count"].As(0u), texts, known, id);
            if (read.Model is not null)
                return read;
        }
        Log.Warn("A showcase shows nobody.");
        return null;
    }

    /// <summary>One of its texts in the player's language; the first one if his is missing.</summary>
    public string Text(int line)
    {
        var texts = GameApplication.Instance.Texts;
        string[] parts = Texts[line].Split(';');
        string own = parts.ElementAtOrDefault((int)texts.Language - 1) ?? parts[0];
        return texts.Find(own) ?? own;
    }

    public bool IsOwnedBy(Player hero) => Kind switch
    {
        ActorKind.Pet => hero.HasPetType(Actor),
        ActorKind.Ride => hero._dicRide.ContainsKey(Actor),
        _ => hero.HaveGetSkin(Actor),
    };
}
