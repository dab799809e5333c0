using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Gloamhold.Engine;

/// <summary>DES in CBC mode with PKCS#7 padding. It only hides saves from a casual look. It is written out here because some systems no longer include DES, and saves must stay readable.</summary>
public static class Des
{
    const int BlockSize = 8, Rounds = 16;

    // All tables are those of the DES standard.
    static readonly ulong[][] _initialPermutation = PreparePermutation(
    [
        58, 50, 42, 34, 26, 18, 10, 2, 60, 52, 44, 36, 28, 20, 12, 4, 62, 54, 46, 38, 30, 22, 14, 6, 64, 56, 48, 40, 32, 24, 16, 8,
        57, 49, 41, 33, 25, 17, 9, 1, 59, 51, 43, 35, 27, 19, 11, 3, 61, 53, 45, 37, 29, 21, 13, 5, 63, 55, 47, 39, 31, 23, 15, 7,
    ]);
    static readonly ulong[][] _finalPermutation = PreparePermutation(
    [
        40, 8, 48, 16, 56, 24, 64, 32, 39, 7, 47, 15, 55, 23, 63, 31, 38, 6, 46, 14, 54, 22, 62, 30, 37, 5, 45, 13, 53, 21, 61, 29,
        36, 4, 44, 12, 52, 20, 60, 28, 35, 3, 43, 11, 51, 19, 59, 27, 34, 2, 42, 10, 50, 18, 58, 26, 33, 1, 41, 9, 49, 17, 57, 25,
    ]);
    static readonly byte[] _keyBits =
    [
        57, 49, 41, 33, 25, 17, 9, 1, 58, 50, 42, 34, 26, 18, 10, 2, 59, 51, 43, 35, 27, 19, 11, 3, 60, 52, 44, 36,
        63, 55, 47, 39, 31, 23, 15, 7, 62, 54, 46, 38, 30, 22, 14, 6, 61, 53, 45, 37, 29, 21, 13, 5, 28, 20, 12, 4,
    ];
    static readonly byte[] _roundKeyBits =
    [
        14, 17, 11, 24, 1, 5, 3, 28, 15, 6, 21, 10, 23, 19, 12, 4, 26, 8, 16, 7, 27, 20, 13, 2,
        41, 52, 31, 37, 47, 55, 30, 40, 51, 45, 33, 48, 44, 49, 39, 56, 34, 53, 46, 42, 50, 36, 29, 32,
    ];
    static readonly byte[] _boxPermutation = [16, 7, 20, 21, 29, 12, 28, 17, 1, 15, 23, 26, 5, 18, 31, 10, 2, 8, 24, 14, 32, 27, 3, 9, 19, 13, 30, 6, 22, 11, 4, 25];
    static readonly uint[] _substitutionBoxes = PrepareBoxes(
    [
        "E4D12FB83A6C5907 0F74E2D1A6CB9538 41E8D62BFC973A50 FC8249175B3EA06D",
        "F18E6B34972DC05A 3D47F28EC01A69B5 0E7BA4D158C6932F D8A13F42B67C05E9",
        "A09E63F51DC7B428 D709346A285ECBF1 D6498F30B12C5AE7 1AD069874FE3B52C",
        "7DE3069A1285BC4F D8B56F03472C1AE9 A690CB7DF13E5284 3F06A1D8945BC72E",
        "2C417AB6853FD0E9 EB2C47D150FA3986 421BAD78F9C5630E B8C71E2D6F09A453",
        "C1AF92680D34E75B AF427C9561DE0B38 9EF528C3704A1DB6 432C95FABE17608D",
        "4B2EF08D3C975A61 D0B7491AE35C2F86 14BDC37EAF680592 6BD814A7950FE23C",
        "D2846FB1A93E50C7 1FD8A374C56B0E92 7B419CE206ADF358 21E74A8DFC90356B",
    ]);

    /// <param name="key">Eight bytes, which also serve as the initialization vector.</param>
    public static byte[] Encrypt(ReadOnlySpan<byte> data, ReadOnlySpan<byte> key)
    {
        var keys = GetRoundKeys(key);
        ulong previous = BinaryPrimitives.ReadUInt64BigEndian(key);
        byte[] result = new byte[(data.Length / BlockSize + 1) * BlockSize];
        result.AsSpan(data.Length).Fill((byte)(result.Length - data.Length));
        data.CopyTo(result);
        for (var rest = result.AsSpan(); rest.Length > 0; rest = rest[BlockSize..])
            BinaryPrimitives.WriteUInt64BigEndian(rest, previous = TransformBlock(BinaryPrimitives.ReadUInt64BigEndian(rest) ^ previous, keys));
        return result;
    }

    /// <exception cref="CryptographicException">The data is damaged or the key is wrong. One wrong key in 256 goes unnoticed.</exception>
    public static byte[] Decrypt(ReadOnlySpan<byte> data, ReadOnlySpan<byte> key)
    {
        if (data.Length == 0 || data.Length % BlockSize != 0)
            throw new CryptographicException("The data has no whole blocks.");
        var keys = GetRoundKeys(key);
        Array.Reverse(keys);
        ulong previous = BinaryPrimitives.ReadUInt64BigEndian(key);
        byte[] result = data.ToArray();
        for (var rest = result.AsSpan(); rest.Length > 0; rest = rest[BlockSize..])
        {
            ulong hidden = BinaryPrimitives.ReadUInt64BigEndian(rest);
            BinaryPrimitives.WriteUInt64BigEndian(rest, TransformBlock(hidden, keys) ^ previous);
            previous = hidden;
        }
        int padding = result[^1];
        return padding is > 0 and <= BlockSize && !result.AsSpan(^padding..).ContainsAnyExcept((byte)padding)
            ? result[..^padding] : throw new CryptographicException("The padding is wrong.");
    }

    // Each of the eight substitution boxes takes six bits, which overlap. Two rotations of the half block put them all at the low ends of its bytes.
    static ulong TransformBlock(ulong block, (uint Even, uint Odd)[] keys)
    {
        block = Permute(block, _initialPermutation);
        uint left = (uint)(block >> 32), right = (uint)block;
        foreach (var key in keys)
        {
            uint even = uint.RotateRight(right, 3) ^ key.Even, odd = uint.RotateLeft(right, 1) ^ key.Odd;
            uint mixed = Box(0, even >> 24) | Box(1, odd >> 24) | Box(2, even >> 16) | Box(3, odd >> 16) | Box(4, even >> 8) | Box(5, odd >> 8) | Box(6, even) | Box(7, odd);
            (left, right) = (right, left ^ mixed);
        }
        return Permute((ulong)right << 32 | left, _finalPermutation);

        static uint Box(int box, uint six) => _substitutionBoxes[box << 6 | (int)six & 63];
    }

    static (uint Even, uint Odd)[] GetRoundKeys(ReadOnlySpan<byte> key)
    {
        const int Half = 28, HalfMask = (1 << Half) - 1;
        ulong all = Pick(BinaryPrimitives.ReadUInt64BigEndian(key), 64, _keyBits);
        uint left = (uint)(all >> Half), right = (uint)all & HalfMask;
        var keys = new (uint, uint)[Rounds];
        for (int round = 0; round < Rounds; round++)
        {
            int by = round is 0 or 1 or 8 or 15 ? 1 : 2;
            (left, right) = ((left << by | left >> Half - by) & HalfMask, (right << by | right >> Half - by) & HalfMask);
            ulong picked = Pick((ulong)left << Half | right, 2 * Half, _roundKeyBits);
            keys[round] = (Sixes(picked >> 6), Sixes(picked));
        }
        return keys;

        // Puts every second group of six bits into a byte of its own.
        static uint Sixes(ulong bits) => (uint)(bits >> 36 & 63) << 24 | (uint)(bits >> 24 & 63) << 16 | (uint)(bits >> 12 & 63) << 8 | (uint)(bits & 63);
    }

    // Returns the listed bits of a value. Bit 1 is the highest.
    static ulong Pick(ulong value, int width, byte[] bits)
    {
        ulong picked = 0;
        foreach (byte bit in bits)
            picked = picked << 1 | value >> width - bit & 1;
        return picked;
    }

    static ulong Permute(ulong value, ulong[][] spread)
    {
        ulong result = 0;
        for (int i = 0; i < 8; i++)
            result |= spread[i][(byte)(value >> 56 - 8 * i)];
        return result;
    }

    // Prepares a permutation: for each value of each byte in a block, the places of its bits.
    static ulong[][] PreparePermutation(byte[] bits) =>
        [.. Enumerable.Range(0, 8).Select(i => Enumerable.Range(0, 256).Select(value => Pick((ulong)value << 56 - 8 * i, 64, bits)).ToArray())];

    // The outer two of six bits choose a row of a box, the inner four a column.
    static uint[] PrepareBoxes(string[] boxes) =>
        [.. boxes.SelectMany((rows, box) => Enumerable.Range(0, 64).Select(six =>
            (uint)Pick((ulong)Convert.ToByte(rows.Split(' ')[six >> 4 & 2 | six & 1][six >> 1 & 15].ToString(), 16) << 28 - 4 * box, 32, _boxPermutation)))];
}
