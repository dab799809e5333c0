namespace Gloamhold;

/// <summary>Shows the lessons one at a time, and points at their targets. The next click ends a lesson and still does what it was meant for, so no lesson can block the player.</summary>
public sealed partial class uiHelp : uiGameWnd
{
    const float CheckInterval = .25f, FadeIn = .2f;
    const float MaxLessonSeconds = 9;
    const float HomecomingPause = 2; // seconds between the return to the town and the first lesson there
    const uint DimColour = 0x0A0818;
    const float DimAlpha = .5f;

    readonly Widget _says = null!, _face = null!, _words = null!, _pointer = null!;
    readonly Highlight _mask = null!;

    Lesson? _lesson;
    GameMapBlock? _targetBlock;
    float _age, _sinceLastLesson, _untilCheck;
    bool _wasDown, _wasOnLayer, _wasFighting, _isSample;

    public override int Floor => 8;

    public override bool IsDialog => false;

    public override IEnumerable<(string Name, Action Show)> Samples => Lessons.All.Select(lesson => (lesson.Id.ToString(), (Action)(() =>
    {
        Hero._uLeaveAttrPoints.data = 4;
        if (Game.Run is null && lesson.Window == typeof(uiGame))
            Game.EnterGame(1);
        else if (lesson.Window == typeof(uiTip))
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRelive);
        else
            Windows.Show(lesson.Window);
        Windows.Show(this);
        ShowLesson(lesson);
        _isSample = true; // a sample stays, even if the lesson isn't due
    })));

    /// <summary>The topmost window below this one.</summary>
    Type? TopWindow => Windows.Open.LastOrDefault(window => window.Floor < Floor)?.GetType();

    /// <summary>True while a lesson is shown.</summary>
    public bool IsTrigger() => _lesson is not null;

    /// <summary>True while a lesson is shown that points at something else than this widget.</summary>
    public bool IsAboutOther(Widget widget) => _lesson is not null && (_lesson.TargetPath is not { } path || Game.Canvas.Find(path) != widget);

    public override void Refresh()
    {
        _says.Active = _lesson is not null;
        if (_lesson is not null)
            (_face.Icon, _words.Text) = (_lesson.Face, Game.Input.IsFromGamepad && _lesson.GamepadText is { } text ? Game.Texts[text] : Data.GetHelpText((uint)_lesson.Id));
    }

    public override void Hide()
    {
        EndLesson();
        base.Hide();
    }

    protected override void OnLaidOut()
    {
        EndLesson();
        _sinceLastLesson = float.PositiveInfinity;
    }

    protected override void OnFrame()
    {
        bool tapped = Game.Input.Down && !_wasDown, touched = tapped || Game.Input.Pressed(Key.Enter) || Game.Input.Pressed(Key.Back);
        (_wasDown, _age, _sinceLastLesson) = (Game.Input.Down, _age + Scene.Clock.Delta, _sinceLastLesson + Scene.Clock.Delta);
        if (_wasOnLayer && Game.Run is null)
        {
            EndLesson();
            _sinceLastLesson = Lesson.TownPause - HomecomingPause;
        }
        _wasOnLayer = Game.Run is not null;
        bool isCheckDue = !Windows.SkipsRefresh && (_untilCheck -= Scene.Clock.RealDelta) <= 0; // not in each frame, because some lessons search for a path
        if (isCheckDue)
            _untilCheck = CheckInterval;
        var top = TopWindow;
        if (_lesson is { } lesson)
        {
            if (_age > lesson.ReadingSeconds || tapped && IsPointerOnTarget()) // a click on the target shows that the player has understood
                MarkAsRead(lesson);
            if (_age > MaxLessonSeconds || touched && _age > lesson.ReadingSeconds || !_isSample && (Windows.SkipsRefresh || !IsTargetVisible(lesson, top) || isCheckDue && !IsDue(lesson, top)))
                EndLesson(); // a lesson that was shown too briefly to be read comes again
            else
                PlacePointer(lesson);
        }
        if (isCheckDue && _lesson is null && Game.GetPlayer() is { } hero && !Game.IsAtTitle && Lessons.All.FirstOrDefault(next => !hero.IsLearn(next.Id) && IsDue(next, top)) is { } due)
            ShowLesson(due);
    }

    /// <summary>Ends a lesson in the frame in which a fight begins. Its text would otherwise be visible above the mask.</summary>
    protected override void OnLateFrame()
    {
        bool fights = Game.Fight is not null;
        if (fights != _wasFighting && _lesson is { } lesson && !_isSample && !IsDue(lesson, TopWindow))
            EndLesson();
        _wasFighting = fights;
    }

    bool IsDue(Lesson lesson, Type? top) => (_lesson == lesson || _sinceLastLesson >= lesson.PauseBefore) && IsWindowOnTop(lesson, top)
        && lesson.Condition?.Invoke(Hero) != false && FindTarget(lesson, out _, out _) && Data.GetHelpText((uint)lesson.Id).Length > 0;

    bool IsTargetVisible(Lesson lesson, Type? top) => IsWindowOnTop(lesson, top) && FindTarget(lesson, out _, out _);

    bool IsPointerOnTarget() => _mask.Active && _mask.Hole.Has(Game.Canvas.Pointer) || _targetBlock is not null && Game.Run?.View?.GetClickedBlock(Game.Canvas.Pointer) == (_targetBlock.X, _targetBlock.Y);

    static bool IsWindowOnTop(Lesson lesson, Type? top) => lesson.Window == top && (lesson.Window != typeof(uiGame) || Game.Run is not null); // duels use the same window

    void ShowLesson(Lesson lesson)
    {
        (_lesson, _age, Game.IsHeldByLesson) = (lesson, 0, lesson.HoldsFight);
        FindTarget(lesson, out var targetWidget, out _targetBlock);
        (_mask.Active, _mask.Around, _pointer.Active) = (targetWidget is not null, targetWidget, targetWidget is not null || _targetBlock is not null);
        _mask.Tint = Colour.Of(DimColour, lesson.DimsScreen ? DimAlpha : 0);
        Refresh();
        PlacePointer(lesson);
        Root.Alpha = 0;
        Root.FadeTo(1, FadeIn).Real();
        Game.Sound.Interface.Play("uiTab");
    }

    void EndLesson()
    {
        (_lesson, _targetBlock, _sinceLastLesson, _untilCheck, _isSample, Game.IsHeldByLesson) = (null, null, 0, 0, false, false);
        _says.Active = _mask.Active = _pointer.Active = false;
    }

    static void MarkAsRead(Lesson lesson)
    {
        if (Hero.IsLearn(lesson.Id))
            return;
        Hero.SetLearn(lesson.Id);
        lesson.Gift?.Invoke(Hero);
        Windows.Changed(); // the window behind the lesson shows the gift
        Data.SaveUserData();
    }
}
