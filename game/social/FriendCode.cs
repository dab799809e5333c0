using System.Globalization;

namespace Gloamhold;

/// <summary>
/// What a hero's invitation code tells the game of a friend: who he is, and how deep he has been.
/// The two games know nothing of each other, so the code carries all of it; hardly anything that is typed by chance is one.
/// </summary>
public readonly record struct FriendCode(uint Who, uint Layer)
{
    const uint Mask = 0x9B4D27E6;
    const int WhoBits = 14, LayerBits = 10, CheckBits = 8;

    uint Told => Who << LayerBits | Layer;

    public static FriendCode Of(Player hero) => new(Mix(hero._createTime.data) >> 32 - WhoBits, Math.Min(hero.GetMaxMapLev(), (1 << LayerBits) - 1));

    /// <summary>Reads what a friend has sent; the code is its last word. Chinese has no space before it.</summary>
    public static FriendCode? Read(string message)
    {
        if (message.TrimEnd().Split(' ', '：')[^1] is not { Length: 8 } code || !uint.TryParse(code, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint signs))
            return null;
        uint told = (signs ^ Mask) >> CheckBits;
        var read = new FriendCode(told >> LayerBits, told & (1 << LayerBits) - 1);
        return read.Signs == signs ? read : null;
    }

    public override string ToString() => Signs.ToString("x8", CultureInfo.InvariantCulture);

    uint Signs => (Told << CheckBits | Mix(Told) >> 32 - CheckBits) ^ Mask;

    static uint Mix(uint number)
    {
        number = (number ^ number >> 16) * 0x7FEB352D;
        return (number ^ number >> 15) * 0x846CA68B;
    }
}
