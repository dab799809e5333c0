namespace Gloamhold;

// How often he has done what, and what it has cost him.
public sealed partial class Player
{
    /// <summary>Seconds that he has been played.</summary>
    [Saved] public double _fGameTime;

    /// <summary>Runs that he began, and layers that he entered.</summary>
    [Saved] public RandomData._UINT _uExploreTimes, _uEnterLevelTimes;

    /// <summary>Gear strengthened and enchanted, duels, and mines upgraded.</summary>
    [Saved] public RandomData._UINT _uStrengthenCnt, _uDemonCnt, _uPVPCnt, _uMineUpgradeCnt;

    /// <summary>What went into his wings, of each of the three materials into enchantment, and of each thing into his artifacts.</summary>
    [Saved] public RandomData._INT _nWingCost;
    [Saved] public readonly ArrayTemplate_INT _nDemonCost = new(3);
    [Saved("artifactconsume")] public readonly Dictionary<uint, uint> _dicArtifactLvUpConsume = [];
}
