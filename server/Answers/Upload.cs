using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Keeps a copy of the hero who asks, if it is one, and tells the code that brings him back. None is taken that would be gone when the game ends.</summary>
[Answers("/game.php", "uploaddata")]
sealed class Upload : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        if (ask.Data.IsMakeshift || !IsHero(ask.Text("data")))
            return Ask.No();
        Guests.Note(ask);
        return Ask.Yes(("code", Heroes.Keep(ask, ask.Text("data"))));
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
