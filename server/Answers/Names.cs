using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Checks whether a name is still free in the hero's town. Only letters and digits count, so that a blank or a dot doesn't make another name.</summary>
[Answers("/nameenable.php")]
sealed class Names : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        string wanted = LettersAndDigits(ask.Text("name"));
        var answer = Rivals.OtherHeroesIn(ask, ask.Town).Any(other => LettersAndDigits(other.Name).Equals(wanted, StringComparison.OrdinalIgnoreCase)) ? Ask.No() : Ask.Yes();
        answer["name"] = ask.Text("name");
        return answer;
    }

    static string LettersAndDigits(string name) => string.Concat(name.Where(char.IsLetterOrDigit));
}
