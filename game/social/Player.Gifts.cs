using System.Text.Json.Nodes;

namespace Gloamhold;

// What the world hands him with its answers.
public sealed partial class Player
{
    /// <summary>The number of the last thing that the world has handed him. Each request tells it, and the answer brings what he hasn't had.</summary>
    [Saved("worldgifts")] public uint _lastGift;

    /// <summary>Takes what an answer has brought, each thing once: it stands in his save together with its number, or neither does.</summary>
    /// <exception cref="FormatException">One can't be read. It comes again, with those after it.</exception>
    public void TakeGifts(JsonArray told)
    {
        foreach (var gift in told)
        {
            if (gift?["id"].TryAs(out uint number) != true)
                throw new FormatException("A gift has no number.");
            if (number <= _lastGift)
                continue;
            _lastGift = number;
            TakePrizes(Told.Entries(gift["things"].Text(), 2).SelectMany(Told.Items), gift["source"].Text());
        }
    }
}
