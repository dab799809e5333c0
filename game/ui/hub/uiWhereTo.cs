namespace Gloamhold;

/// <summary>The signpost: it leads to all windows that have no house in the town. Closed ones say when they open.</summary>
public sealed class uiWhereTo : uiGameWnd
{
    const int Columns = 4;
    const float FrameHeight = 70, TitleHeight = 44, TileHeight = 126; // units: around the groups, the title of a group, a row of tiles

    /// <summary>The windows to which the signpost leads, one line for each.</summary>
    static readonly (string Title, (string Icon, string Name, Type Window)[] Ways)[] _groups =
    [
        ("@grow",
        [
            ("cards", "@cards", typeof(uiMonsterCard)),
            ("wheel", "1281000", typeof(uiSlot)),
            ("artifacts", "40090108", typeof(uiArtifact)),
            ("road", "920014", typeof(uiRoadOfHero)),
        ]),
        ("@earn",
        [
            ("vipstore", "@vipStore", typeof(uiVipStore)),
            ("mail", "@mail", typeof(uiMail)),
            ("feasts", "@events", typeof(uiEvent)),
            ("info", "@notices", typeof(uiBoard)),
        ]),
        ("@compete",
        [
            ("ranks", "@ranks", typeof(uiRank)),
            ("worldminewar", "1779", typeof(uiWorldMineWar)),
            ("friends", "@friends", typeof(uiPopular)),
        ]),
    ];

    readonly Widget _frame = null!, _ways = null!;

    public static IEnumerable<Type> LinkedWindows => _groups.SelectMany(static group => group.Ways).Select(static way => way.Window);

    public override void Refresh()
    {
        foreach (var door in _ways.Children.SelectMany(static group => group["tiles"].Children).Cast<Widget>().ToArray())
        {
            var (window, open) = (door.Get<Door>()!.Window, door.Get<Door>()!.IsOpen);
            door.Active = window != typeof(uiRoadOfHero) || Hero.RoadDay is not null;
            Door.StyleCard(door, open);
        }
    }

    /// <summary>Sorts the ways by the layer that opens them. This order stays.</summary>
    protected override void OnLaidOut()
    {
        float height = FrameHeight;
        foreach (var (title, ways) in _groups)
        {
            var group = _ways.Add("doors", "text=" + title);
            foreach (var (icon, name, window) in ways.OrderBy(static way => Door.LayerOf(way.Window)))
                group["tiles"].Add("door", "icon=" + icon, "text=" + name, "opens=" + window.Name);
            float room = TitleHeight + (ways.Length + Columns - 1) / Columns * TileHeight;
            group.Height = room;
            height += room;
        }
        _frame.Height = height;
    }
}
