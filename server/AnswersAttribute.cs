namespace Gloamhold.Server;

/// <summary>Which request a class answers.</summary>
/// <param name="script">The script that is asked, such as "/game.php".</param>
/// <param name="name">Its "rc", followed by its "action" or "option" where several classes share that: "pvp list". None answers all others of the script.</param>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class AnswersAttribute(string script, string name = "") : Attribute
{
    public string Request => $"{script} {name}".TrimEnd();
}
