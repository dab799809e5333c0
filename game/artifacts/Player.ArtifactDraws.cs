namespace Gloamhold;

// Artifact draws. One a day is free, and the next one costs half.
public sealed partial class Player
{
    /// <summary>The number of artifact draws left today.</summary>
    [Saved("artifactst")] public RandomData._INT _nArtifactSlotTime = GameSwitch._nArtifactSlotTime.Guarded();

    /// <summary>The number of artifact draws ever made, and the times of today's free and half-price draws; 0 if not made yet.</summary>
    [Saved("artifactTimes")] public RandomData._UINT _artifactTimes;
    [Saved("artifactFree")] public RandomData._UINT _lastArtifactFreeTime;
    [Saved("artifactHalf")] public RandomData._UINT _lastArtifactHalfTime;

    public bool CanDrawArtifacts => GameSwitch._bSwitchArtifactSlot && GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._UnLockArtifact.data;

    public bool IsArtifactDrawFree => _lastArtifactFreeTime.data == 0;

    public bool IsArtifactDrawHalf => !IsArtifactDrawFree && _lastArtifactHalfTime.data == 0;

    /// <summary>The number of draws up to and including the next guaranteed good one; 0 if none is guaranteed.</summary>
    public int DrawsToSureArtifact => GameSwitch._nArtifactSlotMustGet is > 0 and var every ? every - (int)(_artifactTimes.data % (uint)every) : 0;

    /// <summary>The price in artifact gems of one draw, with today's discount, or of ten.</summary>
    public int GetArtifactPrice(int times)
    {
        var config = DataManager.Instance().GetGameConfig();
        return times != 1 ? config._TenArtifactGem.data : IsArtifactDrawFree ? 0 : config._OneArtifactGem.data / (IsArtifactDrawHalf ? 2 : 1);
    }

    /// <summary>The id of the text that says why the hero can't draw now; null if he can.</summary>
    public string? WhyNotDrawArtifacts(int times) =>
        !GameSwitch._bSwitchArtifactSlot || !DataManager.Instance()._arrArtifactSlotData.Exists(static row => row._right > 0) ? "1271"
        : _nArtifactSlotTime.data < times ? "1693"
        : GetItemAmount(Resource.ArtifactGems) < GetArtifactPrice(times) ? "40090114"
        : null;

    /// <summary>Draws once or ten times. If that is impossible, returns null and changes nothing.</summary>
    /// <param name="breaks">True for colours whose artifacts are broken down at once.</param>
    public List<ArtifactDraw>? DrawArtifacts(int times, Predicate<uint> breaks)
    {
        if (times is not (1 or 10) || WhyNotDrawArtifacts(times) is not null || !Pay(Resource.ArtifactGems, GetArtifactPrice(times), nameof(DrawArtifacts)))
            return null;
        if (times == 1 && IsArtifactDrawFree && _artifactTimes.data > 0) // the very first draw doesn't use up the free one of the day
            _lastArtifactFreeTime.data = GameApplication.Instance.GetServerTime();
        else if (times == 1 && IsArtifactDrawHalf)
            _lastArtifactHalfTime.data = GameApplication.Instance.GetServerTime();
        var all = DataManager.Instance()._arrArtifactSlotData;
        ArtifactSlotData[] guaranteedRows = [.. all.Where(static row => row._isSlot)], artifactRows = [.. all.Where(static row => row._itemID == 0)];
        var drawn = new List<ArtifactDraw>();
        for (int i = 0; i < times; i++)
        {
            bool first = _artifactTimes.data == 0; // the very first draw always brings an artifact, and never breaks it down
            IReadOnlyCollection<ArtifactSlotData> pool = first ? artifactRows : DrawsToSureArtifact == 1 ? guaranteedRows : all;
            _artifactTimes.data++;
            if ((WeightedChoice.Draw(pool, static row => row._right) ?? WeightedChoice.Draw(all, static row => row._right)) is { } row && Take(row, first ? static _ => false : breaks) is { } draw)
                drawn.Add(draw);
        }
        _nArtifactSlotTime.data -= times;
        DataManager.Instance().SaveUserData();
        return drawn;
    }

    ArtifactDraw? Take(ArtifactSlotData row, Predicate<uint> breaks)
    {
        if (row._itemID != 0)
            return new(TakePrize(row._itemID, row._count, nameof(DrawArtifacts)), null, []);
        return OnGetArtifact(row._artifactID, row._artifactOrder) is not { } artifact ? null
            : new(null, artifact, breaks(row._artifactOrder) && BreakArtifact(artifact) is { } pieces ? pieces : []);
    }
}
