using System.Buffers;
using System.Globalization;
using System.Security.Cryptography;
using MessagePack;

namespace Gloamhold.Engine;

/// <summary>Named texts and whole numbers in one block of bytes, the format of saves and caches. A checksum at the end reveals any damage.</summary>
public sealed class Entries
{
    readonly Dictionary<string, object> _values = [];

    /// <summary>Reads the result of <see cref="Write"/>. The checksum may be missing, as in old files.</summary>
    /// <exception cref="InvalidDataException">The data is damaged or has another format.</exception>
    public static Entries Read(ReadOnlyMemory<byte> data)
    {
        try
        {
            var entries = new Entries();
            var reader = new MessagePackReader(data);
            for (int left = reader.ReadMapHeader(); left > 0; left--)
                entries._values[reader.ReadString() ?? ""] = ReadValue(ref reader);
            int length = (int)reader.Consumed;
            ReadOnlySpan<byte> content = data.Span[..length], checksum = data.Span[length..];
            return checksum.IsEmpty || checksum.SequenceEqual(SHA256.HashData(content)) ? entries : throw new InvalidDataException("The entries are not as they were written.");
        }
        catch (Exception fault) when (fault is MessagePackSerializationException or EndOfStreamException or OverflowException)
        {
            throw new InvalidDataException("These are no entries.", fault);
        }
    }

    public bool Has(string name) => _values.ContainsKey(name);

    public void Set(string name, string value) => _values[name] = value;
    public void Set(string name, long value) => _values[name] = value;

    /// <summary>Returns an entry, converted to the requested type.</summary>
    /// <exception cref="KeyNotFoundException">There is no entry with this name.</exception>
    /// <exception cref="InvalidDataException">The entry can't be converted to this type.</exception>
    public T Get<T>(string name)
    {
        if (!_values.TryGetValue(name, out object? value))
            throw new KeyNotFoundException($"There is no entry \"{name}\".");
        try
        {
            return value is T exact ? exact : (T)Convert.ChangeType(value, typeof(T), CultureInfo.InvariantCulture);
        }
        catch (Exception fault) when (fault is InvalidCastException or FormatException or OverflowException)
        {
            throw new InvalidDataException($"The entry \"{name}\" is no {typeof(T).Name}.", fault);
        }
    }

    public byte[] Write()
    {
        var data = new ArrayBufferWriter<byte>();
        var writer = new MessagePackWriter(data);
        writer.WriteMapHeader(_values.Count);
        foreach (var (name, value) in _values)
        {
            writer.Write(name);
            switch (value)
            {
                case string text: writer.Write(text); break;
                case long whole: writer.Write(whole); break;
            }
        }
        writer.Flush();
        return [.. data.WrittenSpan, .. SHA256.HashData(data.WrittenSpan)];
    }

    static object ReadValue(ref MessagePackReader reader) => reader.NextMessagePackType switch
    {
        MessagePackType.String => reader.ReadString()!,
        MessagePackType.Integer => reader.ReadInt64(),
        var other => throw new InvalidDataException($"An entry can't be a {other}."),
    };
}
