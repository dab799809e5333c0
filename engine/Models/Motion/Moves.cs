namespace Gloamhold.Engine;

/// <summary>The channel values of all parts of a model, in one array: first all channels of part 0, then those of part 1, and so on.</summary>
static class Moves
{
    public const int ChannelCount = 9;

    public static int Index(int part, Channel channel) => part * ChannelCount + (int)channel;

    public static float AtRest(Channel channel) => channel >= Channel.Squash ? 1 : 0;

    public static void ResetAll(Span<float> moves)
    {
        for (int i = 0; i < moves.Length; i += ChannelCount)
        {
            moves.Slice(i, (int)Channel.Squash).Clear();
            moves.Slice(i + (int)Channel.Squash, ChannelCount - (int)Channel.Squash).Fill(1);
        }
    }
}
