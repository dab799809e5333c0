namespace Gloamhold;

/// <summary>Marks a method of <see cref="Network"/> that handles a key in the server's news, such as <c>[Hears("maillist")] void OnMails(JsonNode value)</c>.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class HearsAttribute(string key) : Attribute
{
    public string Key => key;
}
