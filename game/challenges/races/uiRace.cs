using System.Numerics;

namespace Gloamhold;

/// <summary>The display during a race: the time, what the hero has collected, and the way to the treasure.</summary>
public sealed class uiRace : uiGameWnd
{
    const float Hurry = 10; // seconds before the end, in which the clock is red and ticks
    const float BarWidth = 620;
    const int Handful = 6;
    const float ArrowWay = 150, ArrowLift = 40, Beat = .35f;

    static readonly Colour _calm = Colour.Of(0xFFF6E0), _late = Colour.Of(0xFF6A50);

    readonly Widget _ground = null!, _numbers = null!, _map = null!, _clock = null!, _got = null!, _goal = null!, _prize = null!, _best = null!, _place = null!, _name = null!;
    readonly Widget _tip = null!, _tipText = null!, _arrow = null!, _call = null!, _alarm = null!, _fast = null!;
    readonly Widget[] _stars = null!;
    readonly ProgressBar _bar = null!;

    Race? _race;
    (int Left, int Start, int Treasure, int Rich, uint Got) _shown;
    int _won;

    public override bool IsDialog => false;

    public override bool Pops => false;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Hero.SetSpecialRecordRank(Data._dicSpecialLevelData.Keys.First(), 12);
            Game.EnterRace(Data._dicSpecialLevelData.Values.First());
        }),
        ("pad", static () =>
        {
            Hero.Control = HeroControl.FixedPad;
            Game.EnterRace(Data._dicSpecialLevelData.Values.First());
        }),
    ];

    /// <summary>Begins to show a race.</summary>
    public void Watch(Race race)
    {
        _race = race;
        race.Happened += Celebrate;
        _won = race.Level.GetStar(race.Got);
        _shown = default;
        _bar.Jump(0);
        Game.Numbers = _numbers.Get<FloatingTexts>();
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_race is not { Level: var level } race)
            return;
        uint best = Hero.BestOf(level);
        _name.TextId = level._uLevelName.ToString();
        _prize.Icon = Data.GetItemData(race.Prize)?._icon;
        _best.Text = best > 0 ? Game.Texts.Format("@raceBest", Race.Points(best)) : "";
        _place.Text = Hero.GetSpecialRecordInfo(level._id)?._rank.data is > 0 and var place ? Game.Texts.Format("@racePlace", place) : "";
        for (int i = 0; i < _stars.Length; i++)
        {
            _stars[i].Position = new((float)level._uTartget[i] / level._uTartget[^1] * BarWidth - BarWidth / 2, _stars[i].Position.Y, 0);
            _stars[i].Grey = level.GetStar(race.Got) <= i;
        }
    }

    protected override void OnLaidOut()
    {
        _numbers.Add(new FloatingTexts());
        _map.Add(new MiniMap(whole: true));
        _ground.Add(new HeroGuide());
    }

    protected override void OnFrame()
    {
        if (_race is not { } race || Game.GetGameMap()?.Race != race)
        {
            Hide(); // the hero has left the race
            return;
        }
        var now = (Up(race.Left), Up(race.ToStart), Up(race.SecondsToTreasure ?? 0), Up(race.RichLeft), race.Got);
        if (now != _shown)
        {
            var before = _shown;
            _shown = now;
            Show(race, before.Left, before.Start);
        }
        Point(race);
        if (_fast.Active != Hero._fMoveSpeedAdd > 1)
        {
            _fast.Active = !_fast.Active;
            Beaten(_fast, 2);
        }

        static int Up(float seconds) => (int)MathF.Ceiling(MathF.Max(0, seconds));
    }

    void Show(Race race, int leftBefore, int startBefore)
    {
        _clock.Text = $"{_shown.Left / 60}:{_shown.Left % 60:00}";
        bool late = _shown.Left <= Hurry && !race.IsOver;
        _clock.TextColour = late ? _late : _calm;
        _alarm.Active = late;
        if (_shown.Start != startBefore)
            Count();
        else if (late && _shown.Left != leftBefore && _shown.Left > 0)
            Tick();
        _got.Text = Race.Points(race.Got);
        _goal.Text = Race.Points(race.Level._uTartget[Math.Min(race.Level.GetStar(race.Got), _stars.Length - 1)]);
        _bar.Fill = (float)race.Got / race.Level._uTartget[^1];
        string? tip = _shown.Rich > 0 ? Game.Texts.Format("90005", _shown.Rich)
            : _shown.Treasure > 0 ? Game.Texts.Format(race.Treasure == TreasureState.Out ? "90008" : "8115", _shown.Treasure) : null;
        _tip.Active = tip is not null && race.IsOn;
        _tipText.Text = tip ?? "";
    }

    void Count()
    {
        _call.Announce(_shown.Start > 0 ? _shown.Start.ToString() : Game.Texts["@raceGo"]);
        Game.Sound.Interface.Play(_shown.Start > 0 ? "racecount" : "racego");
    }

    void Tick()
    {
        Game.Sound.Interface.Play("racetick");
        Beaten(_clock, 1.35f);
        _alarm.Alpha = .8f;
        _alarm.FadeTo(.15f, 1 - 1 / 30f);
    }

    void Celebrate(RaceMoment moment)
    {
        var race = _race!;
        switch (moment)
        {
            case RaceMoment.PacketTaken:
                Beaten(_got, 1.2f);
                if (HeadBars.EyeOf(Scene)?.ToScreen(Hero.FoundAt ?? Hero.GetPosition()) is { } from)
                    Prizes.Fly(new Vector2(from.X, from.Y), _prize, _prize.Icon!, Handful);
                Game.Sound.Effects.Play(race.Prize == Resource.Gold ? "getcoin" : "getpetfood");
                while (_won < race.Level.GetStar(race.Got))
                {
                    Beaten(_stars[_won], 2);
                    _stars[_won++].Grey = false;
                    Game.Sound.Interface.Play("racestar");
                }
                break;
            case RaceMoment.TreasureOut:
                Game.Sound.Interface.Play("foundhiddenarea");
                break;
            case RaceMoment.TreasureTaken:
                _call.Announce(Game.Texts["@raceRich"]);
                Game.Sound.Effects.Play("getbuffer");
                break;
            case RaceMoment.Over:
                _call.Announce(Game.Texts[race.Left > 0 ? "@raceDone" : "@raceOver"]);
                _alarm.Active = false;
                Game.Sound.Interface.Play("raceover");
                break;
        }
    }

    static void Beaten(Widget widget, float size)
    {
        widget.Scale = new(size);
        widget.ScaleTo(1, Beat).Ease(Ease.OutQuad);
    }

    /// <summary>Points an arrow from the hero to the treasure. Near the treasure, the arrow hangs above it.</summary>
    void Point(Race race)
    {
        _arrow.Active = race is { IsOn: true, TreasureAt: not null } && Scene.Cameras.Count > 0;
        if (!_arrow.Active)
            return;
        var camera = Scene.Cameras[^1];
        var (x, y) = race.TreasureAt!.Value;
        Vector3 hero = camera.ToScreen(Game.Run!.Place.WorldPosition), goal = camera.ToScreen(GameMap.GetBlockPosition(x, y));
        var way = new Vector2(goal.X - hero.X, goal.Y - hero.Y);
        float length = way.Length();
        bool near = length < ArrowWay + ArrowLift * 2;
        var place = near ? new Vector2(goal.X, goal.Y + ArrowLift * 2 + 8 * (float)Math.Sin(Scene.Clock.Now * 8))
            : new Vector2(hero.X, hero.Y + ArrowLift) + way / length * ArrowWay;
        _arrow.Position = new(place - Canvas.Whole.Centre, 0);
        _arrow.Angles = new(0, 0, near ? 180 : float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y)));
    }

    public override void GoBack() => OnClickStop();

    void OnClickStop()
    {
        if (_race is { IsOver: false } race)
            Windows.Of<uiTip>().Ask(new("@raceStop", "@raceStopReally", TipAnswer.YesOrNo, "@raceStop", "@no", Pauses: true), race.End);
    }
}
