/*
 * Each struct stores only its number times an odd factor, and reading data multiplies by the
 * inverse factor to get the number back. The 32-bit types share one pair of factors, the 64-bit
 * types the other. Conversions and ToString read through data, and a plain number gets in only by
 * setting data.
 */
using System.Globalization;

namespace Gloamhold;

/// <summary>Numbers that are hidden in memory, so that programs for cheating can't find them. They are 0 at first.</summary>
public static class RandomData
{
    // Multiplying by the first factor hides a number, by the second one shows it again. 0 stays 0.
    const uint HideFactor = 0x9e3779b1, ShowFactor = 0x0e8b2f51;
    /// <summary>
    /// Hide times show must wrap around to 1, modulo 2^64 here and 2^32 for the pair above, so
    /// change both of a pair together.
    /// </summary>
    const ulong HideFactor64 = 0x9e3779b97f4a7c15, ShowFactor64 = 0xf1de83e19937733d;

    public struct _INT : IGuarded<int>
    {
        uint _hidden;

        public int data
        {
            readonly get => (int)(_hidden * ShowFactor);
            // The product may overflow and wraps: 1 is kept as 0x9e3779b1 and -1 as 0x61c8864f,
            // and the getter turns both back exactly.
            set => _hidden = (uint)value * HideFactor;
        }

        public static implicit operator int(_INT value) => value.data;

        public override readonly string ToString() => data.ToString(CultureInfo.InvariantCulture);
    }

    public struct _UINT : IGuarded<uint>
    {
        uint _hidden;

        public uint data
        {
            readonly get => _hidden * ShowFactor;
            set => _hidden = value * HideFactor;
        }

        public static implicit operator uint(_UINT value) => value.data;

        public override readonly string ToString() => data.ToString(CultureInfo.InvariantCulture);
    }

    public struct _INT64 : IGuarded<long>
    {
        ulong _hidden;

        public long data
        {
            readonly get => (long)(_hidden * ShowFactor64);
            set => _hidden = (ulong)value * HideFactor64;
        }

        public static implicit operator long(_INT64 value) => value.data;

        public override readonly string ToString() => data.ToString(CultureInfo.InvariantCulture);
    }

    public struct _FLOAT : IGuarded<float>
    {
        uint _hidden;

        public float data
        {
            readonly get => BitConverter.UInt32BitsToSingle(_hidden * ShowFactor);
            // Works on the bits, not the value, so no rounding creeps in.
            set => _hidden = BitConverter.SingleToUInt32Bits(value) * HideFactor;
        }

        public static implicit operator float(_FLOAT value) => value.data;

        /// <summary>
        /// Seven digits can lose precision: 16777216 becomes 1.677722E+07.
        /// </summary>
        public override readonly string ToString() => data.ToString("G7", CultureInfo.InvariantCulture);
    }

    public struct _DOUBLE : IGuarded<double>
    {
        ulong _hidden;

        public double data
        {
            readonly get => BitConverter.UInt64BitsToDouble(_hidden * ShowFactor64);
            set => _hidden = BitConverter.DoubleToUInt64Bits(value) * HideFactor64;
        }
    }
}
