namespace Gloamhold;

public abstract partial class IPlayer
{
    const string Death = "DEATH", Ride = "RIDE", Run = "RUN", HitThing = "ATTACKTHING", Dance = "DANCE";
    const int LeanForwardChance = 30; // chance in percent, each time that the hero stands still

    static readonly string[] _attacks = ["ATTACK1", "ATTACK2", "ATTACK3"];

    bool _isRunning;

    /// <summary>Plays the clip for an action. Attack speed shortens blows, skills and flinches. The hero flinches only after his own blow has landed.</summary>
    /// <param name="ghost">True to leave after-images behind for one second.</param>
    public override void PlayAnim(string anim, bool ghost = false)
    {
        if (_anim is null || anim.Contains("BEAT") && !(IsBlow(_lastAnimName) && _bOnAttackEffect))
            return;
        if (anim == Dance && _showSkin && DataManager.Instance().GetSkinData(_curSkin.data)?._dance == false)
            return;
        if (anim.Contains("IDLE") && _anim is { State: HitThing, Progress: < 1 })
            return; // the clip for kicking an object returns to idle by itself
        if (anim == Death)
            ShowRide(false);
        if (anim == Dance || _lastAnimName == Dance)
            ShowTorch(anim != Dance && GameApplication.Instance.IsInGame); // dancing takes both hands
        string clip = ClipOf(anim);
        _anim.Speed = _freeze > 0 && anim != Death ? 0 : 1;
        SetRunning(anim == Run);
        if (anim is "IDLE" or Run or Dance && clip == _lastAnimName && _anim.State == clip)
            return;
        if (ghost && GameApplication.Instance.IsWatched)
            ShowAfterImages();
        bool strikes = anim is "ATTACK" or "DUNT";
        _bOnAttackEffect &= !strikes;
        if (_anim.Play(clip, within: strikes ? Math.Min(_anim.Length(clip), GetAttackSpeedMS() / 1000) : IsShortenedByHaste(clip) ? _anim.Length(clip) / (1 + Haste) : 0))
            _lastAnimName = clip;
    }

    public override void OnDanceEnd() => PlayAnim(GameApplication.Instance.IsInGame ? "IDLE" : "IDLENOWEAPON");

    float Haste => Math.Max(0, _roleAttr._arrAttrPercent[(int)eRoleAttr.eRAAttackSpeedMS]);

    static bool IsShortenedByHaste(string clip) => clip.Contains("SKILL") || clip.Contains("BEAT");

    static bool IsBlow(string clip) => clip.Contains("ATTACK") || clip == "DUNT";

    string ClipOf(string anim) => anim switch
    {
        "IDLE" or "IDLENOWEAPON" or "IDLEFIRE" or "IDLEFIRE2" or Run or Dance when _ride => Ride,
        "IDLE" when _bFightingStatus || GameApplication.Instance.Mode is not (FightMode.None or FightMode.Dungeon) => "IDLEATTACK",
        "IDLE" => GameApplication.Instance.Scene.Dice.Whole(0, 100) < LeanForwardChance ? "IDLEFIRE2" : "IDLEFIRE",
        "ATTACK" => _attacks[GameApplication.Instance.GetRandom().Whole(0, _attacks.Length)],
        _ => anim,
    };

    /// <summary>Starts or stops the running clip of the hero's ride and the sound of his steps.</summary>
    void SetRunning(bool runs)
    {
        if (runs == _isRunning)
            return;
        _isRunning = runs;
        _ride?.Get<Figure>()?.Animator.Trigger(runs ? Run : "IDLE");
        var steps = GameApplication.Instance.Sound.Steps;
        if (runs)
            steps.Play(_ride && _dicRide.TryGetValue(_curRideID.data, out var ride) ? ride._data._audio : GameApplication.Instance.GetGameMap() is { } map ? $"run-{map.Config.Biome}" : "run");
        else
            steps.Stop();
    }

    void ShowAfterImages()
    {
        var ghosts = _objModel!.Get<AfterImages>() ?? _objModel.Add(new AfterImages());
        ghosts.IsEmitting = true;
        ghosts.Cancel("ghosts");
        ghosts.Later("ghosts", 1, () => ghosts.IsEmitting = false);
    }

    void OnEnded(string clip)
    {
        if (clip == _lastAnimName)
            OnAnimationFinish();
    }
}
