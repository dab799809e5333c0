namespace Gloamhold.Engine;

/// <summary>What moves the parts of a model: one value for each part and channel, in one row.</summary>
static class Moves
{
    public const int Channels = 9;

    public static int Index(int part, Channel channel) => part * Channels + (int)channel;

    public static float AtRest(Channel channel) => channel >= Channel.Squash ? 1 : 0;

    public static void Rest(Span<float> moves)
    {
        for (int i = 0; i < moves.Length; i += Channels)
        {
            moves.Slice(i, (int)Channel.Squash).Clear();
            moves.Slice(i + (int)Channel.Squash, Channels - (int)Channel.Squash).Fill(1);
        }
    }
}
