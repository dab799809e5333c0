using System.Globalization;

namespace Gloamhold;

/// <summary>
/// An invitation code, which a friend enters in his own game. It contains a number for the hero and the deepest layer that he has reached,
/// because the two games have no connection. A checksum rejects almost all mistyped codes.
/// </summary>
public readonly record struct FriendCode(uint Who, uint Layer)
{
    const uint Mask = 0x9B4D27E6;
    const int WhoBits = 14, LayerBits = 10, CheckBits = 8;

    uint Payload => Who << LayerBits | Layer;

    public static FriendCode Of(Player hero) => new(Hash(hero._createTime.data) >> 32 - WhoBits, Math.Min(hero.GetMaxMapLev(), (1 << LayerBits) - 1));

    /// <summary>Reads the code at the end of a friend's message. In Chinese a colon comes before it, not a space. Returns null if there is no valid code.</summary>
    public static FriendCode? Read(string message)
    {
        if (message.TrimEnd().Split(' ', '：')[^1] is not { Length: 8 } code || !uint.TryParse(code, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint encoded))
            return null;
        uint payload = (encoded ^ Mask) >> CheckBits;
        var read = new FriendCode(payload >> LayerBits, payload & (1 << LayerBits) - 1);
        return read.EncodedValue == encoded ? read : null;
    }

    public override string ToString() => EncodedValue.ToString("x8", CultureInfo.InvariantCulture);

    uint EncodedValue => (Payload << CheckBits | Hash(Payload) >> 32 - CheckBits) ^ Mask;

    static uint Hash(uint number)
    {
        number = (number ^ number >> 16) * 0x7FEB352D;
        return (number ^ number >> 15) * 0x846CA68B;
    }
}
