namespace Gloamhold;

/// <summary>Explains in detail what a window is for. Opened by the small sign in the corner of that window.</summary>
public sealed class uiExplanation : uiGameWnd
{
    const float MaxPageHeight = 740, FrameHeight = 222; // units: the height of the page, and of everything above and below it

    readonly Widget _card = null!, _title = null!, _text = null!;
    readonly ScrollView _page = null!;

    string _idTitle = "", _idDesc = "";

    public override int Floor => 2;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowSystemExplain("1332", "1333")),
        ("keys", () => ShowSystemExplain("@keys", "@keysHelp")),
    ];

    /// <param name="idDesc">The id of a text, or the text itself.</param>
    public void ShowSystemExplain(string idTitle, string idDesc)
    {
        (_idTitle, _idDesc) = (idTitle, idDesc);
        Windows.Show(this);
        _page.ScrollPosition = 0;
        Game.Sound.Interface.Play("uiTab");
    }

    public override void Refresh()
    {
        _title.Say(_idTitle);
        _text.Text = (Game.Texts.Find(_idDesc) ?? _idDesc).Replace("\n", "\n\n");
        Fit();
    }

    public override void Show()
    {
        base.Show();
        Fit(); // a hidden text has no size yet
    }

    void Fit()
    {
        float height = Math.Min(MaxPageHeight, _text.Size.Y);
        (_page.Height, _card.Height) = (height, height + FrameHeight);
    }
}
