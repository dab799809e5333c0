namespace Gloamhold.Engine;

/// <summary>Scrambles packed tables, so that nobody reads the prizes in passing. It guards no secret.</summary>
public static class Packet
{
    static ReadOnlySpan<byte> Key => [0x4c, 0x61, 0x6e, 0x74, 0x65, 0x72, 0x6e, 0xb7, 0x21, 0xe9];

    public static byte[] Encode(ReadOnlySpan<byte> data)
    {
        byte[] result = new byte[data.Length];
        for (int i = 0; i < data.Length; i++)
            result[i] = (byte)(data[i] ^ Key[i % Key.Length]);
        return result;
    }

    public static byte[] Decode(ReadOnlySpan<byte> data) => Encode(data); // the same step undoes it
}
