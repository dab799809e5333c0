using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// Has something to tell each hero who comes in or asks for news. Every class that is one is asked; what it adds is heard by the game's method that is marked with its key.
/// </summary>
public interface INews
{
    void Tell(Ask ask, JsonObject news);
}
