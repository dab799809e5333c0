namespace Gloamhold;

// How often he has done what, and what it has cost him.
public sealed partial class Player
{
    /// <summary>Seconds that he has been played.</summary>
    [Saved] public double _fGameTime;

    /// <summary>Runs that he began, layers that he entered, and runs that his death ended without a purchase.</summary>
    [Saved] public RandomData._UINT _uExploreTimes, _uEnterLevelTimes, _uDeadReturnTimes;

    /// <summary>Gear strengthened and enchanted, jewels set, properties rolled anew.</summary>
    [Saved] public RandomData._UINT _uStrengthenCnt, _uDemonCnt, _uEmbedCnt, _uRecastCnt;

    /// <summary>Duels, floors of the tower, mines upgraded, noble jewels made of lesser ones.</summary>
    [Saved] public RandomData._UINT _uPVPCnt, _uTowerCnt, _uMineUpgradeCnt, _uCompoundNobleGem;

    /// <summary>What went into his wings, of each of the three materials into enchantment, and of each thing into his artifacts.</summary>
    [Saved] public RandomData._INT _nWingCost;
    [Saved] public readonly ArrayTemplate_INT _nDemonCost = new(3);
    [Saved("artifactconsume")] public readonly Dictionary<uint, uint> _dicArtifactLvUpConsume = [];

    /// <summary>When he last took that back from his artifacts, and from his pets what they had grown by.</summary>
    [Saved("ArtifactResetLv")] public RandomData._UINT _uLastArtifactResetLvTime;
    [Saved] public RandomData._UINT _uLastResetPetTime;
}
