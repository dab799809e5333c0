using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Checks whether a name is still free in the hero's town. Only letters and digits count, so that a blank or a dot doesn't make another name.</summary>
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
