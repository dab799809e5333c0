using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Each week the town shows every hero somebody whom he could have: mostly a pet of the market, at times a skin, and to those far down a ride.</summary>
[Answers("/newactornotify.php")]
sealed class Showcases : IAnswer
{
    const uint PetLayer = 60, SkinLayer = 50; // before that nobody can have so many shards in a week

    public JsonObject Answer(Ask ask)
    {
        uint week = (uint)ask.Week;
        return Ask.Yes(("data", new JsonArray((week % 4) switch
        {
            1 => ForSoulGems(week),
            3 => ForRiders(week),
            _ => OnMarket(week),
        })));
    }

    static JsonObject OnMarket(uint week)
    {
        var pet = DataManager.Instance().GetPetData(PetMarket.Of(week)[week / 2 % PetMarket.AtATime])!; // each has its turn
        return Show(week, PetLayer, pet._idNameTxt, pet._idDescTxt, pet._idRight[0], "@forShards", ActorKind.Pet, pet._id);
    }

    static JsonObject ForSoulGems(uint week)
    {
        SkinData[] skins = [.. DataManager.Instance()._dicSkinData.Values.Where(static skin => skin._from.Way == SkinSource.SummonShop)];
        var skin = skins[week / 4 % skins.Length];
        return Show(week, SkinLayer, skin._name, skin._desc, skin._right[0], "40090016", ActorKind.Skin, skin.id);
    }

    static JsonObject ForRiders(uint week)
    {
        RideData[] rides = [.. DataManager.Instance()._dicRideData.Values.Where(static ride => ride._isSpecial)];
        var ride = rides[week / 4 % rides.Length];
        return Show(week, Player.RideLayer, ride._uName, ride._uDesc, ride._uRight[0], $"{ride._uComeFrom}", ActorKind.Ride, ride._id);
    }

    /// <summary>Its texts are told by their ids: he reads them in his own language, whichever that is by then.</summary>
    static JsonObject Show(uint id, uint layer, uint name, uint about, uint right, string where, ActorKind kind, uint actor) => new()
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
