namespace Gloamhold;

public sealed partial class Player
{
    /// <summary>The lessons that the player has read, one bit for each.</summary>
    [Saved("freshman")] public ulong _uLearnFlag;

    /// <summary>True if the player has read a lesson, given by its number from 0 to 63.</summary>
    public bool IsLearn(int lesson) => (_uLearnFlag >> lesson & 1) != 0;

    public void SetLearn(int lesson) => _uLearnFlag |= 1ul << lesson;
}
