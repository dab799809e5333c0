using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Gloamhold.Engine;

/// <summary>
/// The game's rules for JSON, on top of <see cref="JsonNode"/>: any scalar can be read as any type through its text, the last of several equal keys
/// counts but takes the place of the first, whole numbers stay exact, and the output is plain ASCII.
/// </summary>
public static class Json
{
    /// <exception cref="JsonException">The text is not valid JSON.</exception>
    public static JsonNode? Parse(string text)
    {
        using var document = JsonDocument.Parse(text);
        try
        {
            return Copy(document.RootElement);
        }
        catch (InvalidOperationException fault)
        {
            throw new JsonException("A text holds half a character.", fault);
        }
    }

    /// <exception cref="JsonException">The text is not a JSON object.</exception>
    public static JsonObject ParseObject(string text) => Parse(text) as JsonObject ?? throw new JsonException("This is no JSON object.");

    /// <summary>Returns a node as text: a string without quotes, "12", "0.5", "True", the JSON of an object or array, "" for null.</summary>
    public static string Text(this JsonNode? node) => node switch
    {
        null => "",
        JsonValue value => Convert.ToString(value.GetValue<object>(), CultureInfo.InvariantCulture)!,
        _ => node.Write(),
    };

    /// <summary>Converts a value through its text, so that 12 and "12" are the same. Returns <paramref name="otherwise"/> if it is missing or can't be converted.</summary>
    public static T As<T>(this JsonNode? node, T otherwise) where T : IParsable<T> => node.TryAs(out T? value) ? value : otherwise;

    /// <summary>Converts a value through its text. Returns false if it is missing or can't be converted.</summary>
    public static bool TryAs<T>(this JsonNode? node, [NotNullWhen(true)] out T? value) where T : IParsable<T>
    {
        value = default;
        return node is JsonValue && T.TryParse(node.Text(), CultureInfo.InvariantCulture, out value);
    }

    /// <summary>Returns a number as a JSON string, the form of most numbers in saves.</summary>
    public static JsonValue ToJsonText(this IFormattable number) => JsonValue.Create(number.ToString(null, CultureInfo.InvariantCulture));

    public static bool IsText(this JsonNode? node) => node?.GetValueKind() == JsonValueKind.String;

    /// <summary>True for a number without a fraction; false for a string, even if it contains one.</summary>
    public static bool IsInteger(this JsonNode? node) => node?.GetValueKind() == JsonValueKind.Number && !node.Write().AsSpan().ContainsAny(".E");

    /// <summary>Returns a node that is written as the given JSON, unchanged. The JSON is only created at that moment.</summary>
    public static JsonValue Raw(Lazy<string> json) => JsonValue.Create(new RawPart(json), RawPart.Info)!;

    /// <summary>Returns a number as a JSON value. Each type has its own line, because the generic way takes a tenth of a second at its first use.</summary>
    public static JsonValue Number<T>(T number) where T : struct => number switch
    {
        int whole => JsonValue.Create(whole),
        uint whole => JsonValue.Create(whole),
        long whole => JsonValue.Create(whole),
        ulong whole => JsonValue.Create(whole),
        float real => JsonValue.Create(real),
        double real => JsonValue.Create(real),
        _ => throw new NotSupportedException($"{typeof(T).Name} is no number for JSON."),
    };

    /// <summary>Returns the JSON text in one line of ASCII. The number 2.0 keeps its ".0".</summary>
    public static string Write(this JsonNode? node)
    {
        var text = new StringBuilder();
        Write(node, text);
        return text.ToString();
    }

    static JsonNode? Copy(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var members = new JsonObject();
                foreach (var member in element.EnumerateObject())
                    members[member.Name] = Copy(member.Value);
                return members;
            case JsonValueKind.Array:
                var items = new JsonArray();
                foreach (var item in element.EnumerateArray())
                    items.Add(Copy(item));
                return items;
            case JsonValueKind.String:
                return element.GetString();
            case JsonValueKind.Number:
                if (element.TryGetInt64(out long whole))
                    return whole;
                if (element.TryGetUInt64(out ulong large))
                    return large;
                return element.GetDouble();
            case JsonValueKind.Null:
                return null;
            default:
                return element.GetBoolean();
        }
    }

    static void Write(JsonNode? node, StringBuilder text)
    {
        switch (node)
        {
            case null:
                text.Append("null");
                break;
            case JsonObject members:
                text.Append('{');
                foreach (var (name, value) in members)
                {
                    AppendComma(text, '{');
                    WriteText(name, text);
                    text.Append(':');
                    Write(value, text);
                }
                text.Append('}');
                break;
            case JsonArray items:
                text.Append('[');
                foreach (var item in items)
                {
                    AppendComma(text, '[');
                    Write(item, text);
                }
                text.Append(']');
                break;
            case JsonValue value when value.TryGetValue<RawPart>(out var part):
                text.Append(part.Json.Value);
                break;
            default:
                WriteScalar(node, text);
                break;
        }
    }

    static void AppendComma(StringBuilder text, char opening)
    {
        if (text[^1] != opening)
            text.Append(',');
    }

    static void WriteScalar(JsonNode node, StringBuilder text)
    {
        string value = node.Text();
        switch (node.GetValueKind())
        {
            case JsonValueKind.String:
                WriteText(value, text);
                break;
            case JsonValueKind.Number:
                bool real = node.GetValue<object>() is float or double;
                text.Append(value switch
                {
                    "NaN" or "Infinity" or "-Infinity" => "null", // JSON has no such numbers
                    _ when real && !value.AsSpan().ContainsAny(".E") => value + ".0",
                    _ => value,
                });
                break;
            default:
                text.Append(value == bool.TrueString ? "true" : "false");
                break;
        }
    }

    static void WriteText(string value, StringBuilder text)
    {
        if (value.AsSpan().ContainsAnyInRange('\ud800', '\udfff')) // half a surrogate pair, as at the end of a cut name, could not be read again: it becomes U+FFFD
            value = Encoding.Unicode.GetString(Encoding.Unicode.GetBytes(value));
        text.Append('"');
        foreach (char letter in value)
            if (letter is '"' or '\\')
                text.Append('\\').Append(letter);
            else if (letter is >= ' ' and <= '~')
                text.Append(letter);
            else
                text.Append($"\\u{(int)letter:x4}");
        text.Append('"');
    }

    sealed record RawPart(Lazy<string> Json)
    {
        public static readonly JsonTypeInfo<RawPart> Info =
            JsonMetadataServices.CreateValueInfo<RawPart>(new() { TypeInfoResolver = JsonTypeInfoResolver.Combine() }, new Converter());

        sealed class Converter : JsonConverter<RawPart>
        {
            public override RawPart Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => throw new NotSupportedException();

            public override void Write(Utf8JsonWriter writer, RawPart part, JsonSerializerOptions options) => writer.WriteRawValue(part.Json.Value);
        }
    }
}
