using System.Numerics;

namespace Gloamhold;

public sealed partial class Monster
{
    public static readonly Guise GildedLook = new() { Tint = Colour.Of(0xdc8a24), Flash = Colour.Of(0xffa010, .25f), Rim = Colour.Of(0xfff0b0) };

    const string Exchange = "EXCHANGE", ChangeBack = "ACHANGEBACK"; // clips that change to the monster's second set of clips, and back

    static readonly string[] _attacks = ["ATTACK1", "ATTACK2", "ATTACK3", "ATTACK4"];

    string _lastAnimName = "";
    bool _bExchangeAnim; // true while the second set of clips is in use
    Figure? _figure;

    /// <summary>True for a rare, gilded monster.</summary>
    public bool IsGilded { get; set; }

    public override Node? GetTransform() => _objModel;

    public override Node? GetTransfromNode(string name) => _objModel?.Find(name);

    public override float GetColliderBoxY() => _figure ? _figure.Size.Y * Vector3.TransformNormal(Vector3.UnitY, _objModel!.World).Length() * .8f : base.GetColliderBoxY();

    /// <summary>Limits how high above its feet the numbers over a monster begin, if it is taller than the picture.</summary>
    public void LimitNumberHeight(float highest) => _numbers.MaxHeight = highest;

    public override void CreateModel(Node parent, bool showSkin)
    {
        _objModel = new(_data._prefab, parent);
        _figure = _objModel.Add(new Figure(GameApplication.Instance.Library.Models, _data._prefab));
        if (GameApplication.Instance.IsWatched)
            _objModel.Add(new ClipEffects(GameApplication.Instance.Library, GameApplication.Instance.Sound));
        _objModel.Add(new AnimCallbackEx(this));
        (_anim, _bExchangeAnim) = (_figure.Animator, false);
        if (IsGilded)
            _figure.PutOn("gilded", GildedLook);
        _scaleOrg = _objModel.Scale;
    }

    public override void Destory()
    {
        _objModel?.Destroy();
        (_objModel, _figure, _anim) = (null, null, null);
    }

    public override void PlayAnim(string anim, bool ghost = false)
    {
        if (_anim is null)
            return;
        string clip = GetClipInSet(anim == "ATTACK" ? _attacks[GameApplication.Instance.GetRandom().Whole(0, _attacks.Length)] : anim);
        _anim.Speed = _freeze > 0 && anim != Death ? 0 : 1;
        if (anim == _lastAnimName && anim is "IDLE" or "RUN" && _anim.State == clip)
            return;
        if (!clip.Contains("SKILL"))
            _lastSkill = null;
        if (anim is Exchange or ChangeBack)
        {
            _bExchangeAnim = anim == Exchange;
            _anim.Play(GetClipInSet("IDLE")); // the animator returns to this clip after the change
        }
        float interval = anim is "IDLE" or "RUN" or Death ? float.PositiveInfinity : GetAttackSpeedMS() / 1000;
        if (!_anim.Play(clip, within: _anim.Length(clip) > interval ? interval : 0))
            Log.Error($"{_data._prefab} has no clip {clip}");
        _lastAnimName = anim;
        if (GameApplication.Instance.IsWatched)
            PlayActionEffects(anim);
    }

    /// <summary>Turns the monster into another one.</summary>
    /// <param name="model">1 for everything but health, 2 for name and looks only, 3 for everything, with full health.</param>
    public override void OnTransform(uint model, uint idMonster)
    {
        if (model is 0 or > 3 || DataManager.Instance().GetMonsterData(idMonster) is not { } form)
            return;
        if (model == 2)
            _disguise = form;
        else
        {
            (_disguise, _data) = (null, form);
            MakeSkills();
            foreach (var skill in _arrSkill)
                skill?.OnEnterFight();
            CalculateRoleAttr();
            if (model == 3)
            {
                _maxHp.data = 0;
                ResetHp((long)_roleAttr.GetVal(eRoleAttr.eRAHpVal));
                ResetMp((int)_roleAttr.GetVal(eRoleAttr.eRAMpVal));
            }
        }
        if (!_figure)
            return;
        float height = _figure.Size.Y;
        _figure.Model = form._prefab;
        GrowFrom(height / _figure.Size.Y);
        PlayAnim("IDLE"); // or the new model would play the clip of the transformation again
    }

    public override void SetBodyColor(Colour color) => Tint("status", color);

    /// <summary>Returns the name of a clip in the current set. Clips that the second set lacks come from the first.</summary>
    string GetClipInSet(string clip) => _bExchangeAnim && _anim!.Has($"E{clip}") ? $"E{clip}" : clip;

    /// <summary>False for a skill that changes to the set of clips that is already in use.</summary>
    bool FitsCurrentSet(Skill skill) => skill._data._skillAnim switch
    {
        Exchange => !_bExchangeAnim,
        ChangeBack => _bExchangeAnim,
        _ => true,
    };

    void PlayActionEffects(string anim)
    {
        if (anim == Death)
            _objModel!.Add(new DeathEffect());
        string cry = anim == Death ? "dead" : anim is "ATTACK" or "DUNT" or "ROAR" ? "attack" : "";
        if (cry.Length > 0)
            GameApplication.Instance.Sound.Effects.Play($"{FightEffects.Of(this).Voice}-{cry}", GetPosition());
    }

    void Tint(string key, Colour colour)
    {
        if (!_figure)
            return;
        if (colour == Colour.White)
            _figure.TakeOff(key);
        else
            _figure.PutOn(key, new() { Tint = colour });
    }
}
