using System.Globalization;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What he does with the king's household. Stars and levels belong to a kind, and all pieces of it share them.
public sealed partial class Player
{
    const int MostStars = 6;
    const uint FirstWeekday = 4; // the first day of all was a Thursday, and these weeks begin with a Sunday

    /// <summary>What has gone into his artifacts, of each thing.</summary>
    [Saved("artifactconsume")] public readonly Dictionary<uint, uint> _dicArtifactLvUpConsume = [];

    /// <summary>Once a week a kind gives back its polish for nothing.</summary>
    public bool IsArtifactResetFree => !Had(ThisReset);

    static uint ThisReset => ArtifactResets + (Calendar.DayOf(GameApplication.Instance.GetServerTime()) + FirstWeekday) / Calendar.Week;

    public int GetArtifactStar(ArtifactData kind) => _dicArtifactStar.GetValueOrDefault(kind.id);

    public int GetArtifactLevel(ArtifactData kind) => _dicArtifactLevel.GetValueOrDefault(kind.id, 1);

    /// <summary>All that he has of a kind: the one that he carries, and then the best first.</summary>
    public IEnumerable<Artifact> GetArtifacts(ArtifactData kind) => _dicArtifacts.Values.Where(one => one._id == kind.id)
        .OrderByDescending(one => one == _Artifact).ThenByDescending(static one => one.GetScore()).ThenBy(static one => one._insID);

    /// <summary>The star gems for a kind's next star; null if it has all.</summary>
    public int? GetArtifactStarPrice(ArtifactData kind) => GetArtifactStar(kind) is < MostStars and var star ? Step(kind._upgradeChipCount, star) : null;

    /// <summary>The polish for a kind's next level; null if it has all.</summary>
    public long? GetArtifactLevelPrice(ArtifactData kind) =>
        Step(kind._lvUp, GetArtifactLevel(kind) - 1) is { } price ? DataManager.Instance().PriceFor((uint)price, eAETArtifactUpgradeAddon) : null;

    public bool RaiseArtifactStar(ArtifactData kind)
    {
        if (GetArtifactStarPrice(kind) is not { } price || !Pay(kind._chipID, price, nameof(RaiseArtifactStar)))
            return false;
        _dicArtifactStar[kind.id] = GetArtifactStar(kind) + 1;
        CalaculatePlayerAttr();
        return true;
    }

    public bool RaiseArtifactLevel(ArtifactData kind)
    {
        if (GetArtifactLevelPrice(kind) is not { } price || !Pay(Resource.ArtifactLvGems, price, nameof(RaiseArtifactLevel)))
            return false;
        _dicArtifactLevel[kind.id] = GetArtifactLevel(kind) + 1;
        _dicArtifactLvUpConsume[kind.id] = GetPolishSpent(kind) + (uint)price;
        CalaculatePlayerAttr();
        return true;
    }

    /// <summary>The polish that a kind gives back when it begins again at level 1.</summary>
    public uint GetPolishSpent(ArtifactData kind) => _dicArtifactLvUpConsume.GetValueOrDefault(kind.id);

    /// <summary>What it takes to set a kind back to level 1.</summary>
    public CItemInfo GetArtifactResetPrice()
    {
        var config = DataManager.Instance().GetGameConfig();
        return new(config._ArtifactResetLevelID.data, IsArtifactResetFree ? 0 : config._ArtifactResetLevel.data);
    }

    /// <summary>Sets a kind back to level 1. False if that isn't free this week and he can't pay it.</summary>
    public bool ResetArtifactLevel(ArtifactData kind)
    {
        var price = GetArtifactResetPrice();
        if (!Pay(price._uItemID, price._nItemNum, nameof(ResetArtifactLevel)))
            return false;
        IsFirst(ThisReset);
        uint spent = GetPolishSpent(kind);
        _dicArtifactLvUpConsume.Remove(kind.id);
        _dicArtifactLevel.Remove(kind.id);
        GetReward(Resource.ArtifactLvGems, spent, nameof(ResetArtifactLevel), GainKind.Promised);
        CalaculatePlayerAttr();
        return true;
    }

    /// <summary>Takes an artifact along in place of the other one, or puts it away.</summary>
    public void CarryArtifact(Artifact artifact)
    {
        MountArtifact(artifact == _Artifact ? null : artifact);
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }

    /// <summary>The build that takes an artifact along; null if none does.</summary>
    public Snapshot? SnapshotWith(Artifact artifact) => _arrSnapshot.Find(build => build.Carries(artifact));

    /// <summary>What he gets for an artifact that is broken down.</summary>
    public CItemInfo[] PiecesOf(Artifact artifact) => [.. (artifact._data?.GetPieces(artifact._order) ?? []).Select(piece =>
        new CItemInfo(piece.Id, piece.Id == Resource.ArtifactLvGems ? (int)_roleRight.Effect((long)piece.Count, eAETArtifactBreakDownAddon) : piece.Count))];

    /// <summary>Breaks it down. Null, and nothing has changed, if he carries or has locked it, or has it no more.</summary>
    public CItemInfo[]? BreakArtifact(Artifact artifact)
    {
        if (artifact._isLocked || artifact == _Artifact || PiecesOf(artifact) is not { Length: > 0 } pieces || !_dicArtifacts.Remove(artifact._insID))
            return null;
        foreach (var piece in pieces)
            GetReward(piece._uItemID, piece._nItemNum, nameof(BreakArtifact), GainKind.Promised, shows: false);
        return pieces;
    }

    static int? Step(string prices, int step) =>
        prices.Split(';').ElementAtOrDefault(step) is { Length: > 0 } price && int.TryParse(price, CultureInfo.InvariantCulture, out int count) ? count : null;
}
