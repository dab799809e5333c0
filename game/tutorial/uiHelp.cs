namespace Gloamhold;

/// <summary>Shows the lessons one at a time, and points at their targets. The next click ends a lesson and still does what it was meant for, so no lesson can block the player.</summary>
public sealed partial class uiHelp : uiGameWnd
{
    const float Glance = .25f, FadeIn = .2f;
    const float Longest = 9; // seconds until the lesson ends by itself
    const float Homecoming = 2; // seconds between the return to the town and the first lesson there
    const uint Night = 0x0A0818;
    const float Dim = .5f;

    readonly Widget _says = null!, _face = null!, _words = null!, _pointer = null!;
    readonly Highlight _mask = null!;

    Lesson? _lesson;
    GameMapBlock? _thing; // the target, if it is a block of the layer
    float _age, _quiet, _glance;
    bool _down, _away, _fights, _poses;

    public override int Floor => 8;

    public override bool IsDialog => false;

    public override IEnumerable<(string Name, Action Show)> Samples => Lessons.All.Select(lesson => (lesson.Id.ToString(), (Action)(() =>
    {
        Hero._uLeaveAttrPoints.data = 4;
        if (Game.Run is null && lesson.Place == typeof(uiGame))
            Game.EnterGame(1);
        else if (lesson.Place == typeof(uiTip))
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRelive);
        else
            Windows.Show(lesson.Place);
        Windows.Show(this);
        Tell(lesson);
        _poses = true; // a sample stays, even if the lesson isn't due
    })));

    /// <summary>The topmost window below this one.</summary>
    Type? Top => Windows.Open.LastOrDefault(window => window.Floor < Floor)?.GetType();

    /// <summary>True while a lesson is shown.</summary>
    public bool IsTrigger() => _lesson is not null;

    /// <summary>True while a lesson is shown that points at something else than this widget.</summary>
    public bool IsAboutOther(Widget part) => _lesson is not null && (_lesson.Part is not { } path || Game.Canvas.Find(path) != part);

    public override void Refresh()
    {
        _says.Active = _lesson is not null;
        if (_lesson is not null)
            (_face.Icon, _words.Text) = (_lesson.Face, Data.GetHelpText((uint)_lesson.Id));
    }

    public override void Hide()
    {
        End();
        base.Hide();
    }

    protected override void OnLaidOut()
    {
        End();
        _quiet = float.PositiveInfinity;
    }

    protected override void OnFrame()
    {
        bool tapped = Game.Input.Down && !_down, touched = tapped || Game.Input.Pressed(Key.Enter) || Game.Input.Pressed(Key.Back);
        (_down, _age, _quiet) = (Game.Input.Down, _age + Scene.Clock.Delta, _quiet + Scene.Clock.Delta);
        if (_away && Game.Run is null)
        {
            End();
            _quiet = Lesson.Stroll - Homecoming;
        }
        _away = Game.Run is not null;
        bool looks = !Windows.Rests && (_glance -= Scene.Clock.RealDelta) <= 0; // not in each frame, because some lessons search for a path
        if (looks)
            _glance = Glance;
        var top = Top;
        if (_lesson is { } lesson)
        {
            if (_age > lesson.Takes || tapped && IsTapped()) // a click on the target shows that the player has understood
                Learn(lesson);
            if (_age > Longest || touched && _age > lesson.Takes || !_poses && (Windows.Rests || !IsThere(lesson, top) || looks && !IsDue(lesson, top)))
                End(); // a lesson that was too short to be read comes again
            else
                Point(lesson);
        }
        if (looks && _lesson is null && Game.GetPlayer() is { } hero && !Game.IsAtTitle && Lessons.All.FirstOrDefault(next => !hero.IsLearn(next.Id) && IsDue(next, top)) is { } due)
            Tell(due);
    }

    /// <summary>Ends a lesson in the frame in which a fight begins. Its text would otherwise be visible above the mask.</summary>
    protected override void OnLateFrame()
    {
        bool fights = Game.Fight is not null;
        if (fights != _fights && _lesson is { } lesson && !_poses && !IsDue(lesson, Top))
            End();
        _fights = fights;
    }

    bool IsDue(Lesson lesson, Type? top) => (_lesson == lesson || _quiet >= lesson.Patience) && IsPlace(lesson, top)
        && lesson.Due?.Invoke(Hero) != false && Find(lesson, out _, out _) && Data.GetHelpText((uint)lesson.Id).Length > 0;

    /// <summary>True if the player sees the target of the lesson.</summary>
    bool IsThere(Lesson lesson, Type? top) => IsPlace(lesson, top) && Find(lesson, out _, out _);

    /// <summary>True if the pointer is on the target of the lesson.</summary>
    bool IsTapped() => _mask.Active && _mask.Hole.Has(Game.Canvas.Pointer) || _thing is not null && Game.Run?.View?.At(Game.Canvas.Pointer) == (_thing.X, _thing.Y);

    static bool IsPlace(Lesson lesson, Type? top) => lesson.Place == top && (lesson.Place != typeof(uiGame) || Game.Run is not null); // duels use the same window

    void Tell(Lesson lesson)
    {
        (_lesson, _age, Game.IsHeldByLesson) = (lesson, 0, lesson.Holds);
        Find(lesson, out var part, out _thing);
        (_mask.Active, _mask.Around, _pointer.Active) = (part is not null, part, part is not null || _thing is not null);
        _mask.Tint = Colour.Of(Night, lesson.Dims ? Dim : 0);
        Refresh();
        Point(lesson);
        Root.Alpha = 0;
        Root.FadeTo(1, FadeIn).Real();
        Game.Sound.Interface.Play("uiTab");
    }

    void End()
    {
        (_lesson, _thing, _quiet, _glance, _poses, Game.IsHeldByLesson) = (null, null, 0, 0, false, false);
        _says.Active = _mask.Active = _pointer.Active = false;
    }

    static void Learn(Lesson lesson)
    {
        if (Hero.IsLearn(lesson.Id))
            return;
        Hero.SetLearn(lesson.Id);
        lesson.Gift?.Invoke(Hero);
        Data.SaveUserData();
    }
}
