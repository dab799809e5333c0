namespace Gloamhold.Server;

/// <summary>Marks a class with a request that it answers.</summary>
/// <param name="script">The script in the request's address, such as "/game.php".</param>
/// <param name="name">The request's "rc", followed by its "action" or "option" if several classes share the "rc": "msg list". If empty, the class answers all other requests to the script.</param>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class AnswersAttribute(string script, string name = "") : Attribute
{
    public string Request => $"{script} {name}".TrimEnd();
}
