/*
 * Shows a running race in two ways. OnFrame polls the Race for its clock, countdown, treasure and
 * score and rewrites the texts only when a rounded value has changed, while Celebrate answers the
 * race's Happened event with sounds, pulses and flying icons. Watch has to run first, because it
 * stores the race, subscribes to it and resets the values last shown. Once the game map no longer
 * holds that race, the window hides itself.
 */
using System.Numerics;

namespace Gloamhold;

/// <summary>The display during a race: the time, what the hero has collected, and the way to the treasure.</summary>
public sealed class uiRace : uiGameWnd
{
    const float AlarmSeconds = 10; // seconds before the end, in which the clock is red and ticks
    const float BarWidth = 620;
    const int FlyingIcons = 6;
    const float ArrowDistance = 150, ArrowHeight = 40, PulseSeconds = .35f;

    static readonly Colour _clockColour = Colour.Of(0xFFF6E0), _alarmColour = Colour.Of(0xFF6A50);

    readonly Widget _ground = null!, _numbers = null!, _map = null!, _clock = null!, _got = null!, _goal = null!, _prize = null!, _best = null!, _place = null!, _name = null!;
    readonly Widget _tip = null!, _tipText = null!, _arrow = null!, _call = null!, _alarm = null!, _fast = null!;
    readonly Widget[] _stars = null!;
    readonly ProgressBar _bar = null!;

    Race? _race;
    (int Left, int Start, int Treasure, int Rich, uint Got) _shownValues;
    /// <summary>
    /// Counts the stars already lit, and so is also the index of the next star to light in
    /// Celebrate.
    /// </summary>
    int _shownStars;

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
        // Stars that the score has already earned count as shown, so the next packet doesn't
        // celebrate them again.
        _shownStars = race.Level.GetStar(race.Collected);
        // All zeros, so that the first frame differs and fills the texts. With 3 seconds to the
        // start, Start goes from 0 to 3 and the 3 is announced.
        _shownValues = default;
        _bar.Jump(0);
        Game.Numbers = _numbers.Get<FloatingTexts>();
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_race is not { Level: var level } race)
            return;
        uint best = Hero.GetRaceRecord(level);
        _name.TextId = level._uLevelName.ToString();
        _prize.Icon = Data.GetItemData(race.PrizeId)?._icon;
        _best.Text = best > 0 ? Game.Texts.Format("@raceBest", Race.FormatResult(best)) : "";
        _place.Text = Hero.GetSpecialRecordInfo(level._id)?._rank.data is > 0 and var place ? Game.Texts.Format("@racePlace", place) : "";
        for (int i = 0; i < _stars.Length; i++)
        {
            // Places each star along the bar in proportion to its target, measured from the bar's
            // middle. With targets 100, 200 and 400 the stars stand at -155, 0 and 310. The same
            // scale is used for the fill of the bar.
            _stars[i].Position = new((float)level._uTartget[i] / level._uTartget[^1] * BarWidth - BarWidth / 2, _stars[i].Position.Y, 0);
            _stars[i].Grey = level.GetStar(race.Collected) <= i;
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
        // Whole seconds, so the tuple changes about once a second per timer and whenever the score
        // does.
        var now = (Up(race.SecondsLeft), Up(race.SecondsToStart), Up(race.SecondsToTreasure ?? 0), Up(race.RichSecondsLeft), race.Collected);
        if (now != _shownValues)
        {
            // The old values are kept for Show, which has to know whether the clock or the
            // countdown moved and not just the score.
            var before = _shownValues;
            _shownValues = now;
            Show(race, before.Left, before.Start);
        }
        PointToTreasure(race);
        // The comparison with 1 binds first, so this is true only when the sign's visibility
        // disagrees with the hero's speed bonus. The sign therefore pulses once per change.
        if (_fast.Active != Hero._fMoveSpeedAdd > 1)
        {
            _fast.Active = !_fast.Active;
            Pulse(_fast, 2);
        }

        // Rounds up, so 0.2 seconds still reads as 1 and 0 appears only when the time is used up.
        // Negative times become 0.
        static int Up(float seconds) => (int)MathF.Ceiling(MathF.Max(0, seconds));
    }

    void Show(Race race, int leftBefore, int startBefore)
    {
        _clock.Text = $"{_shownValues.Left / 60}:{_shownValues.Left % 60:00}";
        bool late = _shownValues.Left <= AlarmSeconds && !race.IsOver;
        _clock.TextColour = late ? _alarmColour : _clockColour;
        _alarm.Active = late;
        // This method also runs when only the score changes, so each sound needs its own value to
        // have moved. The countdown comes before the alarm, and the alarm stays silent at 0.
        if (_shownValues.Start != startBefore)
            AnnounceCountdown();
        else if (late && _shownValues.Left != leftBefore && _shownValues.Left > 0)
            SoundAlarm();
        _got.Text = Race.FormatResult(race.Collected);
        // The star count is the index of the next target. With all three stars it would be 3, so
        // it is held at 2 and the last target stays on display.
        _goal.Text = Race.FormatResult(race.Level._uTartget[Math.Min(race.Level.GetStar(race.Collected), _stars.Length - 1)]);
        _bar.Fill = (float)race.Collected / race.Level._uTartget[^1];
        // The rich time takes precedence over the treasure's timer. If both are 0 there is no tip.
        string? tip = _shownValues.Rich > 0 ? Game.Texts.Format("90005", _shownValues.Rich)
            : _shownValues.Treasure > 0 ? Game.Texts.Format(race.Treasure == TreasureState.Out ? "90008" : "8115", _shownValues.Treasure) : null;
        _tip.Active = tip is not null && race.IsRunning;
        _tipText.Text = tip ?? "";
    }

    void AnnounceCountdown()
    {
        // Reaching 0 is the start itself, so it gets the go call and its own sound instead of a
        // number.
        _call.Announce(_shownValues.Start > 0 ? _shownValues.Start.ToString() : Game.Texts["@raceGo"]);
        Game.Sound.Interface.Play(_shownValues.Start > 0 ? "racecount" : "racego");
    }

    void SoundAlarm()
    {
        Game.Sound.Interface.Play("racetick");
        Pulse(_clock, 1.35f);
        _alarm.Alpha = .8f;
        _alarm.FadeTo(.15f, seconds: 1 - 1 / 30f); // ends just before the next second
    }

    void Celebrate(RaceMoment moment)
    {
        var race = _race!;
        switch (moment)
        {
            case RaceMoment.PacketTaken:
                Pulse(_got, 1.2f);
                // Without a camera or a screen point the icons don't fly, but the sounds and stars
                // below still follow.
                if (HeadBars.WorldCameraOf(Scene)?.ToScreen(Hero.FoundAt ?? Hero.GetPosition()) is { } from)
                    FlyingPrizes.Fly(new Vector2(from.X, from.Y), _prize, _prize.Icon!, FlyingIcons);
                Game.Sound.Effects.Play(race.PrizeId == Resource.Gold ? "getcoin" : "getpetfood");
                // A loop, because one packet may pass several targets. With targets 100, 200 and
                // 400, a jump from 90 to 210 lights two stars.
                while (_shownStars < race.Level.GetStar(race.Collected))
                {
                    Pulse(_stars[_shownStars], 2);
                    _stars[_shownStars++].Grey = false;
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
                // Time left on the clock means that the race ended early, which gets a different
                // call from running out of time.
                _call.Announce(Game.Texts[race.SecondsLeft > 0 ? "@raceDone" : "@raceOver"]);
                _alarm.Active = false;
                Game.Sound.Interface.Play("raceover");
                break;
        }
    }

    static void Pulse(Widget widget, float size)
    {
        // The size is set at once and only the way back to 1 is eased, so a new pulse starts from
        // full size.
        widget.Scale = new(size);
        widget.ScaleTo(1, PulseSeconds).Ease(Ease.OutQuad);
    }

    /// <summary>Points an arrow from the hero to the treasure. Near the treasure, the arrow hangs above it.</summary>
    void PointToTreasure(Race race)
    {
        // The check for a camera guards the index from the end below, and the check of TreasureAt
        // guards its Value.
        _arrow.Active = race is { IsRunning: true, TreasureAt: not null } && Scene.Cameras.Count > 0;
        if (!_arrow.Active)
            return;
        var camera = Scene.Cameras[^1];
        var (x, y) = race.TreasureAt!.Value;
        Vector3 hero = camera.ToScreen(Game.Run!.HeroNode.WorldPosition), goal = camera.ToScreen(GameMap.GetBlockPosition(x, y));
        var way = new Vector2(goal.X - hero.X, goal.Y - hero.Y);
        float length = way.Length();
        // Near means less than 150 + 2 * 40 = 230 on the screen. The division by length happens
        // only in the far case, so length can't be 0 there.
        bool near = length < ArrowDistance + ArrowHeight * 2;
        var place = near ? new Vector2(goal.X, goal.Y + ArrowHeight * 2 + 8 * (float)Math.Sin(Scene.Clock.Now * 8))
            : new Vector2(hero.X, hero.Y + ArrowHeight) + way / length * ArrowDistance;
        // Both points are in screen coordinates, while the arrow's position counts from the centre
        // of the canvas.
        _arrow.Position = new(place - Canvas.Bounds.Centre, 0);
        // A goal straight above the hero gives 0 degrees, and one to the right gives -90. Near the
        // treasure, 180 turns the arrow down onto it.
        _arrow.Angles = new(0, 0, near ? 180 : float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y)));
    }

    public override void GoBack() => OnClickStop();

    void OnClickStop()
    {
        // The question is asked only while the race is still on, and it holds the End method of
        // this very race.
        if (_race is { IsOver: false } race)
            Windows.Of<uiTip>().Ask(new("@raceStop", "@raceStopReally", TipAnswer.YesOrNo, "@raceStop", "@no", Pauses: true), race.End);
    }
}
