namespace Gloamhold;

/// <summary>Shows each status of a fighter once, with its count and the time left: first the harmful ones, then barriers, other helpful ones, and runes.</summary>
/// <param name="row">The widget that contains the plates.</param>
/// <param name="getFighter">Returns the fighter; null for none.</param>
public sealed class StatusRow(Widget row, Func<IRole?> getFighter) : Component
{
    const float RefreshInterval = .2f; // seconds
    const int Hidden = -1, Harm = 0, Barrier = 1, Help = 2, Rune = 3; // the order in the row; what has no room at its end is cut off
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    readonly Plate[] _plates = [.. row.Children.OfType<Widget>().Select(static widget => new Plate(widget))];
    float _wait;

    /// <summary>Raised when a status is clicked, with its count.</summary>
    public Action<StatusData, int>? StatusClicked { get; set; }

    public void Refresh()
    {
        _wait = RefreshInterval;
        int next = 0;
        var all = getFighter()?.GetRoleStatus();
        for (int rank = 0; all is not null && rank <= Rune; rank++)
            for (int i = 0; next < _plates.Length && all.GetStatusByIdx(i) is { } status; i++)
                if (RankOf(status) == rank && all.GetStatusByStatusID(status._id) == status) // further copies only add to the count
                    Show(_plates[next++], status, all);
        for (; next < _plates.Length; next++)
            _plates[next].Root.Active = false;
    }

    protected override void OnCreated()
    {
        foreach (var plate in _plates)
            plate.Root.Clicked = () => StatusClicked?.Invoke(plate.Data!, plate.Count);
    }

    protected override void OnFrame()
    {
        if ((_wait -= Scene.Clock.RealDelta) <= 0)
            Refresh();
    }

    /// <summary>Returns the group of a status, which says where it stands in the row, or <see cref="Hidden"/>.</summary>
    static int RankOf(Status status)
    {
        var data = status._data;
        if (data._icon.Length == 0 || data._hideFromUI || data._uType == eStatusType.eStatusTypeAddStatus)
            return Hidden;
        if ((data._uRemoveConditionFlag & eStatusRemoveCondition.eSRCRune) != 0)
            return Rune;
        bool stays = (data._uRemoveConditionFlag & eStatusRemoveCondition.eSRCForver) != 0, shields = status._nMagicProtectedValMax > 0;
        return stays && !shields && data._hpPerToDamPer.Step == 0 ? Hidden : !data.IsBuff() ? Harm : shields ? Barrier : Help;
    }

    void Show(Plate plate, Status status, RoleStatus all)
    {
        var data = status._data;
        bool other = plate.Data != data;
        (plate.Root.Active, plate.Data, plate.Icon.Icon) = (true, data, data._icon);
        plate.Root.Skin = RankOf(status) switch { Rune => "color4", Harm => "color5", _ => "color1" };
        int seconds = (int)MathF.Ceiling(LeftOf(status, all)), count = CountOf(data, all);
        if (seconds != plate.Seconds)
            plate.Time.Text = TimeOf(plate.Seconds = seconds);
        if (count != plate.Count || other)
            plate.Times.Text = (plate.Count = count) > (data._hpPerToDamPer.Step > 0 ? 0 : 1) ? $"×{count}" : ""; // a status that grows shows a 1 too
        bool shields = status._nMagicProtectedValMax > 0;
        plate.Barrier.Active = shields;
        if (shields)
            plate.Barrier.Fill = ShareOf(status._id, all);
    }

    /// <summary>Returns the share of a barrier that is left. Of several copies the newest takes the blows.</summary>
    static float ShareOf(uint barrier, RoleStatus all)
    {
        float left = 0;
        for (int i = 0; all.GetStatusByIdx(i) is { } copy; i++)
            if (copy._id == barrier && copy._nMagicProtectedValMax > 0)
                left = (float)copy._nMagicProtectedVal / copy._nMagicProtectedValMax;
        return left;
    }

    /// <summary>Returns the seconds that are left of a status. One that was added by another status lasts as long as that one.</summary>
    static float LeftOf(Status status, RoleStatus all)
    {
        for (int i = 0; all.GetStatusByIdx(i) is { } other; i++)
            if (other._data._uType == eStatusType.eStatusTypeAddStatus && other._data._uEffectData == status._id)
                return other._fLeaveTimeSec;
        return status._fLeaveTimeSec;
    }

    /// <summary>Returns how often a status counts. One that grows with lost health counts each of its steps.</summary>
    int CountOf(StatusData data, RoleStatus all)
    {
        int copies = all.GetStatusAmount(data._id);
        return data._hpPerToDamPer.Step > 0 ? copies * (int)((1 - getFighter()!.GetHpRate()) / data._hpPerToDamPer.Step) : copies;
    }

    static string TimeOf(int seconds) => seconds switch
    {
        <= 0 or >= Day => "",
        < Minute => GameApplication.Instance.Texts.Format("@shortSeconds", seconds),
        < Hour => GameApplication.Instance.Texts.Format("@shortMinutes", seconds / Minute),
        _ => GameApplication.Instance.Texts.Format("@shortHours", seconds / Hour),
    };

    sealed class Plate(Widget root)
    {
        public readonly Widget Root = root, Icon = root["icon"], Time = root["time"], Times = root["count"];
        public readonly ProgressBar Barrier = root.Get<ProgressBar>("barrier");
        public StatusData? Data;
        public int Seconds, Count;
    }
}
