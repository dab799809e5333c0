namespace Gloamhold;

public sealed partial class Player
{
    /// <summary>The lessons that he has had, a bit for each.</summary>
    [Saved("freshman")] public ulong _uLearnFlag;

    /// <summary>He has had the lesson of that number, from 0 to 63.</summary>
    public bool IsLearn(int lesson) => (_uLearnFlag >> lesson & 1) != 0;

    public void SetLearn(int lesson) => _uLearnFlag |= 1ul << lesson;
}
