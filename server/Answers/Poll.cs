using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers the game's regular request for news with the time and the news of all <see cref="INews"/> classes.</summary>
[Answers("/game.php", "msg list")]
sealed class Poll : IAnswer
{
    static readonly INews[] _newsSources =
        [.. from type in typeof(INews).Assembly.GetTypes() where type.IsClass && type.IsAssignableTo(typeof(INews)) select (INews)Activator.CreateInstance(type)!];

    // The hero's number and creation time may have changed since the login, if the database file could not be used then.
    public JsonObject Answer(Ask ask) =>
        AddAllNews(Ask.Yes(("time", ask.Now), ("playerid", HeroRegister.GetNumber(ask)), ("createtime", HeroRegister.GetCreationTime(ask)), ("kept", ask.Data.IsTemporary ? 0 : 1)), ask);

    public static JsonObject AddAllNews(JsonObject answer, Ask ask)
    {
        foreach (var one in _newsSources)
            one.AddNews(ask, answer);
        return answer;
    }
}
