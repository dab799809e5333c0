using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Gloamhold.Engine;

/// <summary>
/// What the game's JSON needs beyond <see cref="JsonNode"/>: any scalar reads as any type through its text, a key that comes twice keeps its
/// place and takes the later value, whole numbers stay exact, and what is written is plain ASCII.
/// </summary>
public static class Json
{
    /// <exception cref="JsonException">The text is no JSON.</exception>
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

    /// <exception cref="JsonException">The text is no JSON object.</exception>
    public static JsonObject ParseObject(string text) => Parse(text) as JsonObject ?? throw new JsonException("This is no JSON object.");

    /// <summary>The value's text: a string as it stands, "12", "0.5", "True", the JSON of an object or array, "" for nothing.</summary>
    public static string Text(this JsonNode? node) => node switch
    {
        null => "",
        JsonValue value => Convert.ToString(value.GetValue<object>(), CultureInfo.InvariantCulture)!,
        _ => node.Write(),
    };

    /// <summary>The value read through its text, so that 12 and "12" are the same; <paramref name="otherwise"/> if it is missing or doesn't fit.</summary>
    public static T As<T>(this JsonNode? node, T otherwise) where T : IParsable<T> => node.TryAs(out T? value) ? value : otherwise;

    /// <summary>The same, for those who must know whether it was there and fits.</summary>
    public static bool TryAs<T>(this JsonNode? node, [NotNullWhen(true)] out T? value) where T : IParsable<T>
    {
        value = default;
        return node is JsonValue && T.TryParse(node.Text(), CultureInfo.InvariantCulture, out value);
    }

    /// <summary>A number as a text, which is how saves hold most of them.</summary>
    public static JsonValue Digits(this IFormattable number) => JsonValue.Create(number.ToString(null, CultureInfo.InvariantCulture));

    public static bool IsText(this JsonNode? node) => node?.GetValueKind() == JsonValueKind.String;

    /// <summary>A number without a fraction, not a text that holds one.</summary>
    public static bool IsInteger(this JsonNode? node) => node?.GetValueKind() == JsonValueKind.Number && !node.Write().AsSpan().ContainsAny(".E");

    /// <summary>A part that is written apart from the rest, and only if it must be: it is taken over as it stands.</summary>
    public static JsonValue Written(Lazy<string> json) => JsonValue.Create(new WrittenPart(json), WrittenPart.Info)!;

    /// <summary>Any number, made as its own type: the way for all types takes a tenth of a second when it is first gone.</summary>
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

    /// <summary>The JSON text in one line: ASCII only, and 2.0 keeps its ".0".</summary>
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
                    Separate(text, '{');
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
                    Separate(text, '[');
                    Write(item, text);
                }
                text.Append(']');
                break;
            case JsonValue value when value.TryGetValue<WrittenPart>(out var part):
                text.Append(part.Json.Value);
                break;
            default:
                WriteScalar(node, text);
                break;
        }
    }

    static void Separate(StringBuilder text, char opening)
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
        if (value.AsSpan().ContainsAnyInRange('\ud800', '\udfff')) // half an emoji, as a cut name may end in, could never be read again: it becomes U+FFFD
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

    sealed record WrittenPart(Lazy<string> Json)
    {
        public static readonly JsonTypeInfo<WrittenPart> Info =
            JsonMetadataServices.CreateValueInfo<WrittenPart>(new() { TypeInfoResolver = JsonTypeInfoResolver.Combine() }, new Converter());

        sealed class Converter : JsonConverter<WrittenPart>
        {
            public override WrittenPart Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => throw new NotSupportedException();

            public override void Write(Utf8JsonWriter writer, WrittenPart part, JsonSerializerOptions options) => writer.WriteRawValue(part.Json.Value);
        }
    }
}
