using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>What is new for a hero: the time, and what others have to tell him.</summary>
[Answers("/game.php", "msg list")]
sealed class Poll : IAnswer
{
    static readonly INews[] _all =
        [.. from type in typeof(INews).Assembly.GetTypes() where type.IsClass && type.IsAssignableTo(typeof(INews)) select (INews)Activator.CreateInstance(type)!];

    // Who he is may have changed since he came in: his world was out of reach then.
    public JsonObject Answer(Ask ask) =>
        With(Ask.Yes(("time", ask.Now), ("playerid", Heroes.Number(ask)), ("createtime", Heroes.Since(ask)), ("kept", ask.Data.IsMakeshift ? 0 : 1)), ask);

    /// <summary>Adds all news to an answer.</summary>
    public static JsonObject With(JsonObject answer, Ask ask)
    {
        foreach (var one in _all)
            one.Tell(ask, answer);
        return answer;
    }
}
