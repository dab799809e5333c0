namespace Gloamhold;

/// <summary>
/// Marks what hears a key of the news: the answers to the start, to the login and to each poll. Any partial of <see cref="Network"/> may have some:
/// <c>[Hears("maillist")] void OnMails(JsonNode told)</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class HearsAttribute(string key) : Attribute
{
    public string Key => key;
}
