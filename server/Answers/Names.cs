using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Whether a name is still free in the hero's town. Blanks and dots don't make it another one.</summary>
[Answers("/nameenable.php")]
sealed class Names : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        string wanted = Signs(ask.Text("name"));
        var answer = Rivals.In(ask, ask.Town).Any(other => Signs(other.Name).Equals(wanted, StringComparison.OrdinalIgnoreCase)) ? Ask.No() : Ask.Yes();
        answer["name"] = ask.Text("name");
        return answer;
    }

    static string Signs(string name) => string.Concat(name.Where(char.IsLetterOrDigit));
}
