using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Adds news to the answers to each login and poll. The server finds all implementations by itself; the game reads each key in the method with that <see cref="HearsAttribute"/>.</summary>
public interface INews
{
    void AddNews(Ask ask, JsonObject news);
}
