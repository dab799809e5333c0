namespace Gloamhold;

/// <summary>A card that describes an artifact or a kind of artifact. It can also ask whether to break the artifact down.</summary>
[Window(eUIGameWndType.eDialogArtifactDescInfoType)]
public sealed class uiArtifactDescInfo : uiGameWnd
{
    const float ArtifactHeight = 750, KindHeight = 500, QuestionHeight = 176;

    readonly Widget _card = null!, _plate = null!, _icon = null!, _name = null!, _about = null!, _score = null!, _traitsTitle = null!, _other = null!, _tips = null!;
    readonly Widget[] _stars = null!;
    readonly ListView _traits = null!, _perks = null!;

    ArtifactData? _kind;
    uint _colour;
    Artifact? _artifact;
    IPlayer? _owner;
    string _question = "";
    Action? _agreed;

    public override int Floor => 5;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("kind", static () => Windows.ShowArtifactDescInfo(Data._dicArtifactData.Values.First(), 5)),
        ("own", static () => Windows.ShowArtifactDescInfo(uiArtifact.Sample()._data!, 4, uiArtifact.Sample())),
        ("break", static () => Windows.Of<uiArtifactDescInfo>().ShowDecompose(uiArtifact.Sample(), Records.Text(40000360), static () => { })),
    ];

    /// <param name="artifact">The artifact; null to describe the kind in this colour.</param>
    /// <param name="owner">The owner, whose stars and levels count; null for the hero.</param>
    public void FillItemDesc(ArtifactData kind, uint colour, Artifact? artifact, IPlayer? owner)
    {
        (_kind, _colour, _artifact, _owner, _question, _agreed) = (kind, colour, artifact, owner, "", null);
        Windows.Show(this);
    }

    /// <summary>Shows an artifact with a question below, and calls <paramref name="agreed"/> if the player agrees to break it down.</summary>
    public void ShowDecompose(Artifact artifact, string question, Action agreed)
    {
        (_kind, _colour, _artifact, _owner, _question, _agreed) = (artifact._data, artifact._order, artifact, null, question, agreed);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_kind is not { } kind)
            return;
        var owner = _owner ?? Hero;
        var (star, level) = (owner._dicArtifactStar.GetValueOrDefault(kind.id), owner._dicArtifactLevel.GetValueOrDefault(kind.id, 1));
        (_plate.Skin, _icon.Icon) = ($"color{_colour}", kind._icon);
        (_name.Text, _name.TextColour) = (kind.GetName() + Game.Texts.Format("1222", level), Item.GetItemColorLevColor(_colour));
        _about.Text = kind.GetDesc();
        foreach (var (i, icon) in _stars.Index())
            icon.Active = i < star;
        (_traits.Active, _traitsTitle.Active, _other.Active) = (_artifact is not null, _artifact is not null, _question.Length > 0);
        if (_artifact is not null)
            _traits.ShowTraits(_artifact, star, level: 1);
        _score.Text = _artifact is null ? "" : Game.Texts.Format("@labelled", Records.Text(40090121), _artifact.GetScore());
        _perks.ShowPerks(kind, _artifact, star, _colour);
        _tips.Text = _question;
        _card.Height = (_artifact is null ? KindHeight : ArtifactHeight) + (_other.Active ? QuestionHeight : 0);
    }

    void OnClickBreakDown()
    {
        Close();
        _agreed?.Invoke();
    }
}
