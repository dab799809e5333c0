using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A pet, ride or skin that the server presents to heroes from a layer on, to each a limited number of times.</summary>
/// <param name="Texts">Name, description, advantage and source. Each is a text id, a text, or a text in all languages, separated by semicolons.</param>
public sealed record Showcase(uint Id, uint Layer, uint Times, string[] Texts, ActorKind Kind, uint Actor)
{
    static DataManager Data => DataManager.Instance();

    /// <summary>The name of the model, which comes from the game's own tables, never from the server; null if the id is unknown.</summary>
    public string? Model => Kind switch
    {
        ActorKind.Pet => Data.GetPetData(Actor)?._strPrefab,
        ActorKind.Ride => Data.GetRideData(Actor)?._prefab[0],
        ActorKind.Skin => Data.GetSkinData(Actor)?._prefab,
        _ => null,
    };

    /// <summary>Reads a showcase from the server. Returns null if the game doesn't know the pet, ride or skin.</summary>
    public static Showcase? Read(JsonNode? sent)
    {
        if (sent?["type"].Text().Split('_') is [var kind, var actor] && Enum.TryParse(kind, out ActorKind known) && uint.TryParse(actor, CultureInfo.InvariantCulture, out uint id))
        {
            string[] texts = [sent["title"].Text(), sent["desc"].Text(), sent["bottom1"].Text(), sent["bottom2"].Text()];
            var read = new Showcase(sent["id"].As(0u), sent["maplv"].As(0u), sent["count"].As(0u), texts, known, id);
            if (read.Model is not null)
                return read;
        }
        Log.Warn("A showcase shows nobody.");
        return null;
    }

    /// <summary>Returns one of the texts in the player's language, or in the first one if his is missing.</summary>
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
