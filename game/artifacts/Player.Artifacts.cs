using System.Globalization;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// The hero's artifacts. Stars and levels belong to a kind: all its artifacts share them.
public sealed partial class Player
{
    const int MaxArtifactStars = 6;
    const uint WeekdayOfDay0 = 4; // day 0 was a Thursday, and these weeks begin on Sunday

    /// <summary>The polish spent on the levels of each kind of artifact.</summary>
    [Saved("artifactconsume")] public readonly Dictionary<uint, uint> _dicArtifactLvUpConsume = [];

    public bool IsArtifactResetFree => !IsMarked(ThisWeeksArtifactReset);

    static uint ThisWeeksArtifactReset => ArtifactResetMarks + (Calendar.DayOf(GameApplication.Instance.GetServerTime()) + WeekdayOfDay0) / Calendar.Week;

    public int GetArtifactStar(ArtifactData kind) => _dicArtifactStar.GetValueOrDefault(kind.id);

    public int GetArtifactLevel(ArtifactData kind) => _dicArtifactLevel.GetValueOrDefault(kind.id, 1);

    /// <summary>The hero's artifacts of a kind: first the one that he carries, then the best ones.</summary>
    public IEnumerable<Artifact> GetArtifacts(ArtifactData kind) => _dicArtifacts.Values.Where(one => one._id == kind.id)
        .OrderByDescending(one => one == _Artifact).ThenByDescending(static one => one.GetScore()).ThenBy(static one => one._insID);

    /// <summary>The price of a kind's next star in star gems; null if it has all stars.</summary>
    public int? GetArtifactStarPrice(ArtifactData kind) => GetArtifactStar(kind) is < MaxArtifactStars and var star ? GetStepPrice(kind._upgradeChipCount, star) : null;

    /// <summary>The price of a kind's next level in polish; null if it has all levels.</summary>
    public long? GetArtifactLevelPrice(ArtifactData kind) =>
        GetStepPrice(kind._lvUp, GetArtifactLevel(kind) - 1) is { } price ? DataManager.Instance().PriceFor((uint)price, eAETArtifactUpgradeAddon) : null;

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

    /// <summary>The polish spent on a kind's levels, which a level reset gives back.</summary>
    public uint GetPolishSpent(ArtifactData kind) => _dicArtifactLvUpConsume.GetValueOrDefault(kind.id);

    public CItemInfo GetArtifactResetPrice()
    {
        var config = DataManager.Instance().GetGameConfig();
        return new(config._ArtifactResetLevelID.data, IsArtifactResetFree ? 0 : config._ArtifactResetLevel.data);
    }

    /// <summary>Sets a kind back to level 1 and gives its polish back. False if the hero can't pay for that.</summary>
    public bool ResetArtifactLevel(ArtifactData kind)
    {
        var price = GetArtifactResetPrice();
        if (!Pay(price._uItemID, price._nItemNum, nameof(ResetArtifactLevel)))
            return false;
        TryMark(ThisWeeksArtifactReset);
        uint spent = GetPolishSpent(kind);
        _dicArtifactLvUpConsume.Remove(kind.id);
        _dicArtifactLevel.Remove(kind.id);
        GetReward(Resource.ArtifactLvGems, spent, nameof(ResetArtifactLevel), GainKind.Promised);
        CalaculatePlayerAttr();
        return true;
    }

    /// <summary>Makes the hero carry this artifact instead of another, or puts it away if he already carries it.</summary>
    public void CarryArtifact(Artifact artifact)
    {
        MountArtifact(artifact == _Artifact ? null : artifact);
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }

    /// <summary>The saved build that contains the artifact; null if none does.</summary>
    public Snapshot? SnapshotWith(Artifact artifact) => _arrSnapshot.Find(build => build.Carries(artifact));

    /// <summary>The items that the hero gets for breaking an artifact down.</summary>
    public CItemInfo[] PiecesOf(Artifact artifact) => [.. (artifact._data?.GetPieces(artifact._order) ?? []).Select(piece =>
        new CItemInfo(piece.Id, piece.Id == Resource.ArtifactLvGems ? (int)_roleRight.Effect((long)piece.Count, eAETArtifactBreakDownAddon) : piece.Count))];

    /// <summary>Breaks an artifact down and returns the items from it. If it is carried, locked or gone, returns null and changes nothing.</summary>
    public CItemInfo[]? BreakArtifact(Artifact artifact)
    {
        if (artifact._isLocked || artifact == _Artifact || PiecesOf(artifact) is not { Length: > 0 } pieces || !_dicArtifacts.Remove(artifact._insID))
            return null;
        foreach (var piece in pieces)
            GetReward(piece._uItemID, piece._nItemNum, nameof(BreakArtifact), GainKind.Promised, shows: false);
        return pieces;
    }

    static int? GetStepPrice(string prices, int step) =>
        prices.Split(';').ElementAtOrDefault(step) is { Length: > 0 } price && int.TryParse(price, CultureInfo.InvariantCulture, out int count) ? count : null;
}
