namespace Gloamhold;

/// <summary>The hero's skills, and last his pet's. Each shows how long it still cools down, or how much mana is missing. One that is clicked during the common cool-down comes next.</summary>
/// <param name="row">The widget that contains the buttons; the last one is the pet's.</param>
public sealed class SkillBar(Widget row) : Component
{
    const float ReadyScale = 1.18f, ReadySeconds = .22f; // for a skill that is ready again
    const int NoTime = -1;
    const float QuietSeconds = 1; // seconds without a fight or a click, after which a click is no longer meant for the fight

    readonly Place[] _places = [.. row.Children.OfType<Button>().Select(static button => new Place(button))];

    float _secondsQuiet; // since the last fight, or the last click that was meant for it
    Place? _queuedPlace;

    static Player Hero => GameApplication.Instance.GetPlayer()!;

    static bool IsFighting => GameApplication.Instance.Fight is not null;

    static bool IsOnWayToFight => GameApplication.Instance.Run is { IsWalking: true } run && run.Way.Last() is var (x, y)
        && (run.Map.GetGameMapBlock(x, y) is { IsGuarded: true } || run.Map.GetStoppingGuard(x, y) is not null);

    static bool CanStrike => Hero.GetHp() > 0 && !Hero.CannotFightingStatus() && Hero.GetAttackTarget()?.GetHp() > 0;

    /// <summary>Shows the skills that the hero has now. A talent can take the place of a skill.</summary>
    public void Refresh()
    {
        var skills = Hero.GetPlayerSkill();
        int next = 0;
        for (uint family = 1; family <= PlayerSkill.Families && next < _places.Length - 1; family++)
            if (skills.GetCurrentSkill(family) is { } known)
            {
                _places[next].Button.Skin = known._data.Plate;
                SetSkill(_places[next++], known);
            }
        for (; next < _places.Length - 1; next++)
            SetSkill(_places[next], null);
        SetSkill(_places[^1], IsFighting && Hero.GetCurrentFollowPet()?._data is { } pet ? skills.GetCurrentPetSkill(pet._idSkill) : null);
        skills._bExchangeSkill = false;
    }

    /// <summary>Casts the skill in a place, as a click on it would.</summary>
    public void Cast(int place)
    {
        if (_places[place].Skill is not null)
            _places[place].Button.Click();
    }

    protected override void OnFrame()
    {
        _secondsQuiet = IsFighting ? 0 : _secondsQuiet + Scene.Clock.RealDelta;
        if (Hero.GetPlayerSkill()._bExchangeSkill)
            Refresh();
        foreach (var place in _places)
            if (place.Skill is { } skill)
                Show(place, skill);
        if (!IsFighting || Hero.GetHp() == 0)
            _queuedPlace = null;
        else if (_queuedPlace is { Skill: { } queuedSkill } next && CanStrike && !IsBrieflyDelayed(queuedSkill))
            Click(next);
    }

    /// <summary>True if only the common cool-down or a running series of blows delays a skill.</summary>
    static bool IsBrieflyDelayed(Skill skill)
    {
        float commonCoolDown = Hero.GetPlayerSkill().GetCommonCoolTime();
        return skill._fCoolLeaveTimeSec <= commonCoolDown && (commonCoolDown > 0 || Hero.HasPendingFollowUp);
    }

    void SetSkill(Place place, Skill? skill)
    {
        place.Skill = skill;
        place.Button.Active = skill is not null;
        place.Icon.Icon = skill?._data._icon;
        place.Button.Clicked = () => Click(place);
    }

    static void Show(Place place, Skill skill)
    {
        float left = skill._fCoolLeaveTimeSec, whole = skill.GetCoolTime();
        bool isCommon = left < 1 && Hero.GetPlayerSkill().GetCommonCoolTime() > 0; // the common cool-down after each skill
        place.Cool.CoolDownLeft = left <= 0 ? -1 : isCommon || whole <= 0 ? Math.Min(1, left) : Math.Min(1, left / whole);
        int seconds = left > 0 && !isCommon ? (int)MathF.Ceiling(left) : NoTime;
        if (seconds != place.Seconds)
        {
            if (seconds == NoTime && place.Seconds != NoTime && IsFighting)
            {
                place.Button.Scale = new(ReadyScale);
                place.Button.ScaleTo(1, ReadySeconds);
            }
            place.Seconds = seconds;
            place.Time.Text = seconds == NoTime ? "" : seconds.ToString();
        }
        int lacks = Math.Max(0, skill._data.GetConsumeMP((int)Hero.GetLevel()) - Hero.GetMp());
        if (lacks != place.Lacks)
        {
            place.Lacks = lacks;
            place.Mana.Active = lacks > 0;
            place.Mana.Text = lacks > 0 ? $"-{GameApplication.GetKMBTxt(lacks)}" : "";
        }
        place.Button.Grey = IsFighting && left <= 0 && !skill.CanCast();
    }

    void Click(Place place)
    {
        _queuedPlace = null;
        if (place.Skill is not { } skill)
            return;
        if (!IsFighting)
        {
            if (_secondsQuiet > QuietSeconds && !IsOnWayToFight)
                uiManager.Instance.Show<uiSkill>(); // outside a fight, a click opens the description
            else
                _secondsQuiet = 0;
        }
        else if (!CanStrike)
            return;
        else if (IsBrieflyDelayed(skill))
            _queuedPlace = place;
        else if (skill.CanCast())
            Hero.GetPlayerSkill().UseSkill(skill._id, Hero.GetAttackTarget()!);
        else if (skill.IsInCoolTime())
            uiManager.Instance.HintText("1044", bad: true);
        else if (Hero.GetMp() < skill._data.GetConsumeMP((int)Hero.GetLevel()))
            uiManager.Instance.HintText("1045", bad: true);
        else
            uiManager.Instance.HintText("@skillNotNow", bad: true); // a status forbids the skill, or there is nothing to repeat
    }

    sealed class Place(Button button)
    {
        public readonly Button Button = button;
        public readonly Widget Icon = button["icon"], Cool = button["cool"], Time = button["sec"], Mana = button["mana"];
        public Skill? Skill;
        public int Seconds = NoTime, Lacks;
    }
}
