using System.Numerics;

namespace Gloamhold;

public abstract partial class IRole
{
    const float Growth = 2; // a second
    const float FormSeconds = .5f; // in which a new form takes its own size
    const float FreeEffect = .4f; // seconds of an effect that nobody stops
    const float Bold = 1.3f; // what a skill does shall be seen over everything else

    /// <summary>The node on its chest that faces the foe: where blows land.</summary>
    internal const string Front = "BEATTACKPOINT";

    /// <summary>The model's own size, how much of it shows, and where it is growing to.</summary>
    protected Vector3 _scaleOrg = Vector3.One;
    float _scaleObject = 1, _scaleTo = 1, _growth = Growth;

    public virtual void PlayAnim(string anim, bool ghost = false) { }

    public virtual void SetBodyColor(Colour color) { }

    public virtual void ShowWeaponEffect(string strEffect, float continueTime, _eWeaponEffect priority) { }

    public virtual void RemoveWeaponEffect(string strEffect, _eWeaponEffect priority) { }

    public virtual void SetMoveSpeedAdd(float speedAdd) { }

    public virtual float GetColliderBoxY() => 1;

    public virtual void OnTransform(uint model, uint idMonster) { }

    /// <summary>A node of its model, by name.</summary>
    public virtual Node? GetTransfromNode(string name) => null;

    /// <summary>Plays an effect on a node of the model; on the whole actor if none is named, and then only for a moment.</summary>
    public Effect? PlayFX(string fx, string linkpoint)
    {
        if (fx.Length == 0 || !GameApplication.Instance.IsWatched)
            return null;
        var effects = GameApplication.Instance.Library.Effects;
        bool free = linkpoint.Length == 0, rises = effects.Rises(fx);
        var node = rises ? GetTransform() : GetTransfromNode(free ? Front : linkpoint) ?? GetTransform();
        if (!node)
            return null;
        var effect = effects.Play(fx, node!, size: free && !rises ? Bold : 1);
        if (free && float.IsPositiveInfinity(effect.Remaining))
            effect.Later("end", FreeEffect, effect.Stop);
        return effect;
    }

    /// <summary>Seconds left of the clip that plays.</summary>
    public float GetAnimContinueTime() => _anim is { Clip: not null } ? _anim.Left : 1;

    /// <summary>Grows or shrinks the actor by so much; the opposite takes it back.</summary>
    public void OnScaleObject(float scale) => _scaleTo += scale;

    /// <summary>A new form begins as large as the old one was.</summary>
    /// <param name="size">How many times its own size that is.</param>
    protected void GrowFrom(float size)
    {
        _scaleObject *= size;
        _growth = Math.Abs(_scaleTo - _scaleObject) / FormSeconds;
        _objModel!.Scale = _scaleOrg * _scaleObject;
    }

    void UpdateScale(float dt)
    {
        if (_scaleObject == _scaleTo)
            _growth = Growth;
        else if (_objModel is { Gone: false, Active: true } model)
        {
            _scaleObject += Math.Clamp(_scaleTo - _scaleObject, -_growth * dt, _growth * dt);
            model.Scale = _scaleOrg * _scaleObject;
        }
    }
}
