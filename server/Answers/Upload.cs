using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Saves a copy of the player's hero and returns the code that restores him. Refuses while the database is only temporary.</summary>
[Answers("/game.php", "uploaddata")]
sealed class Upload : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        if (ask.Data.IsTemporary || !IsHero(ask.Text("data")))
            return Ask.No();
        PlayedHeroTable.Update(ask);
        return Ask.Yes(("code", HeroRegister.SaveCopy(ask, ask.Text("data"))));
    }

    static bool IsHero(string copy)
    {
        try
        {
            return Json.ParseObject(copy)["basedata"] is JsonObject;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
