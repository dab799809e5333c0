using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Scrambles the game's tables, so that a player who looks into the bundle doesn't see the prizes by accident. This protects no secrets.</summary>
public static class TableScrambler
{
    static readonly byte[] _key = [0x4c, 0x61, 0x6e, 0x74, 0x65, 0x72, 0x6e, 0xb7, 0x21, 0xe9];

    /// <summary>The key, repeated until it fills a whole number of SIMD vectors.</summary>
    static readonly byte[] _keys = [.. Enumerable.Repeat(_key, Vector<byte>.Count).SelectMany(static key => key)];

    public static byte[] Encode(ReadOnlySpan<byte> data)
    {
        byte[] result = new byte[data.Length];
        int at = 0;
        for (; at + Vector<byte>.Count <= data.Length; at += Vector<byte>.Count)
            (new Vector<byte>(data[at..]) ^ new Vector<byte>(_keys, at % _keys.Length)).CopyTo(result, at);
        for (; at < data.Length; at++)
            result[at] = (byte)(data[at] ^ _keys[at % _keys.Length]);
        return result;
    }

    public static byte[] Decode(ReadOnlySpan<byte> data) => Encode(data); // the same operation restores the data
}
