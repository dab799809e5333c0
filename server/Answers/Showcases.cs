using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the showcase of the week, which presents a pet, a skin or a ride that the hero could get.</summary>
[Answers("/newactornotify.php")]
sealed class Showcases : IAnswer
{
    const uint PetLayer = 60, SkinLayer = 50; // from these layers on, a hero can earn the price in a week

    public JsonObject Answer(Ask ask)
    {
        uint week = (uint)ask.Week;
        return Ask.Yes(("data", new JsonArray((week % 4) switch
        {
            1 => ShowSkin(week),
            3 => ShowRide(week),
            _ => ShowPet(week),
        })));
    }

    static JsonObject ShowPet(uint week)
    {
        var pet = DataManager.Instance().GetPetData(PetMarket.PetsOfWeek(week)[week / 2 % PetMarket.PetsPerWeek])!; // the three pets on offer take turns
        return Describe(week, PetLayer, pet._idNameTxt, pet._idDescTxt, pet._idRight[0], where: "@forShards", ActorKind.Pet, pet._id);
    }

    static JsonObject ShowSkin(uint week)
    {
        SkinData[] skins = [.. DataManager.Instance()._dicSkinData.Values.Where(static skin => skin._from.Way == SkinSource.SummonShop)];
        var skin = skins[week / 4 % skins.Length];
        return Describe(week, SkinLayer, skin._name, skin._desc, skin._right[0], where: "40090016", ActorKind.Skin, skin.id);
    }

    static JsonObject ShowRide(uint week)
    {
        RideData[] rides = [.. DataManager.Instance()._dicRideData.Values.Where(static ride => ride._isSpecial)];
        var ride = rides[week / 4 % rides.Length];
        return Describe(week, Player.RideLayer, ride._uName, ride._uDesc, ride._uRight[0], $"{ride._uComeFrom}", ActorKind.Ride, ride._id);
    }

    /// <summary>Describes a showcase. Texts are sent by their ids, so that the game shows them in the player's current language.</summary>
    static JsonObject Describe(uint id, uint layer, uint name, uint about, uint right, string where, ActorKind kind, uint actor) => new()
    {
        ["id"] = id,
        ["maplv"] = layer,
        ["count"] = 1,
        ["title"] = $"{name}",
        ["desc"] = $"{about}",
        ["bottom1"] = $"{DataManager.Instance().GetRightData(right)?._descID}",
        ["bottom2"] = where,
        ["type"] = $"{(int)kind}_{actor}",
    };
}
