using System.Text.Json.Nodes;

namespace Gloamhold;

// Gifts that come with the server's answers.
public sealed partial class Player
{
    /// <summary>The number of the last gift from the server. Each request contains it, and the answer brings the gifts after it.</summary>
    [Saved("worldgifts")] public uint _lastGift;

    /// <summary>Gives the hero the gifts from an answer. He gets none twice, because a gift and its number are always saved together.</summary>
    /// <exception cref="FormatException">A gift can't be read. The server sends it again, with those after it.</exception>
    public void TakeGifts(JsonArray sentGifts)
    {
        foreach (var gift in sentGifts)
        {
            if (gift?["id"].TryAs(out uint number) != true)
                throw new FormatException("A gift has no number.");
            if (number <= _lastGift)
                continue;
            _lastGift = number;
            TakePrizes(ServerLists.Entries(gift["things"].Text(), 2).SelectMany(ServerLists.Items), gift["source"].Text());
        }
    }
}
