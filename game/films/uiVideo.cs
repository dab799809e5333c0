namespace Gloamhold;

/// <summary>A short film about a monster. The player gets his reward at its end, but not if he closes the window before.</summary>
public sealed class uiVideo : uiGameWnd
{
    const float Length = 8; // seconds
    const string HasPassText = "8208", SkippedText = "40090052";

    readonly Widget _name = null!, _story = null!;
    readonly CameraPicture _view = null!;
    readonly ProgressBar _bar = null!;
    readonly Countdown _left = null!;

    MonsterData? _star;
    Action? _watched;

    public override int Floor => 7;

    public override bool Pops => false;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowFilm(static () => { }))];

    /// <summary>Shows a film before a reward. The pass replaces it. Other players are first asked whether to skip it, unless they don't want that question today.</summary>
    public void Watch(Action watched)
    {
        if (Hero.IsBuyADVIP())
        {
            Windows.HintText(HasPassText);
            watched();
        }
        else if (Game.GetTodayTime() is var today && Data._hideSkipADUI != today && GameSwitch._hideSkipADUI != today)
            Windows.Of<uiSkipAd>().Ask(watched);
        else
            ShowFilm(watched);
    }

    /// <summary>Skips the film if the hero has skips left today. Shows it if not.</summary>
    public void SkipOrShowFilm(Action watched)
    {
        if (!Hero.SkipVideo())
        {
            ShowFilm(watched);
            return;
        }
        Windows.HintText(Game.Texts.Format(SkippedText, GameSwitch._skipADTimes, Hero.VideoSkips));
        watched();
    }

    /// <summary>Shows a film, even if the hero could skip it.</summary>
    public void ShowFilm(Action watched)
    {
        _watched = watched;
        var stars = Data._ListMonsterCardData;
        _star = Data.GetMonsterData(stars[Game.GetRandom().Whole(0, stars.Count)]._uMonstID);
        if (_star is not null)
            _view.Show(Game.Library.Models, _star._prefab, size: .8f).Node.TurnBy(new(0, 360, 0), Length).Real();
        Windows.Show(this);
        _left.Remaining = Length;
        _bar.StopTweens(); // a film that was closed early has left its tween
        _bar.Tween(0, 1, Length, _bar.Jump).Real();
    }

    public override void Refresh() => (_name.Text, _story.Text) = (_star?.getName() ?? "", _star?.getDesc() ?? "");

    public override void Hide()
    {
        base.Hide();
        if (_watched is null)
            return;
        _watched = null;
        Windows.HintText("@notWatched", bad: true);
    }

    protected override void OnLaidOut() => _left.Ended = End;

    void End()
    {
        if (_watched is not { } watched)
            return;
        _watched = null;
        Close();
        watched();
        Windows.Changed();
    }
}
