namespace Gloamhold;

/// <summary>Describes the advantage chosen on a layer, or a monster's trick.</summary>
[Window(eUIGameWndType.eDialogLayerAddonDesc)]
public sealed class uiLayerAddonDesc : uiGameWnd
{
    readonly Widget _icon = null!, _title = null!, _text = null!;

    (string Icon, uint Title, uint Text) _description = ("missing", 0, 0);

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowRight(67001)), ("boss", () => ShowAI(Data._dicAICtrlData.Keys.First()))];

    /// <summary>Describes the advantage that the hero has on this layer.</summary>
    public void ShowRichAddonRight() => ShowRight(Game.GetGameMap()?.RichAddonRight ?? 0);

    /// <summary>Shows a monster's tricks on buttons, one each. A click describes the trick.</summary>
    public static void ShowTricksOn(Button[] buttons, IReadOnlyList<uint> tricks)
    {
        foreach (var (i, button) in buttons.Index())
        {
            var trick = Data.GetAICtrlData(tricks.ElementAtOrDefault(i));
            (button.Active, button["icon"].Icon) = (trick is not null, trick?._icon);
            button.Clicked = () => Windows.Of<uiLayerAddonDesc>().ShowAI(trick!._id);
        }
    }

    public void ShowAI(uint id)
    {
        if (Data.GetAICtrlData(id) is { } trick)
            ShowDescription((trick._icon, trick._nameID, trick._descID));
    }

    public override void Refresh()
    {
        _icon.Icon = _description.Icon;
        _title.Text = _description.Title == _description.Text ? Game.Texts["@advantage"] : Data.GetGameText(_description.Title, ""); // some advantages have a description, but no title of their own
        _text.Text = Data.GetGameText(_description.Text, "");
    }

    void ShowRight(uint id)
    {
        if (Data.GetRightData(id) is { } right)
            ShowDescription((right._icon, right._titleID, right._descID));
    }

    void ShowDescription((string Icon, uint Title, uint Text) what)
    {
        _description = what;
        Windows.Show(this);
    }
}
