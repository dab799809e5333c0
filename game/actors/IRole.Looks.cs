using System.Numerics;

namespace Gloamhold;

public abstract partial class IRole
{
    const float GrowthSpeed = 2; // change of the size factor per second
    const float TransformSeconds = .5f; // how long a transformed monster takes to reach its own size
    const float EndlessEffectSeconds = .4f; // how long an endless effect lasts if nothing else stops it
    const float SkillEffectSize = 1.3f; // larger, so that the effects of skills stand out

    /// <summary>The node on an actor's chest where blows land.</summary>
    internal const string ChestNode = "BEATTACKPOINT";

    /// <summary>The model's original scale, the current factor on it, the factor that it changes to, and how fast.</summary>
    protected Vector3 _scaleOrg = Vector3.One;
    float _scaleObject = 1, _scaleTo = 1, _growth = GrowthSpeed;

    public virtual void PlayAnim(string anim, bool ghost = false) { }

    public virtual void SetBodyColor(Colour color) { }

    public virtual void ShowWeaponEffect(string strEffect, float continueTime, _eWeaponEffect priority) { }

    public virtual void RemoveWeaponEffect(string strEffect, _eWeaponEffect priority) { }

    public virtual void SetMoveSpeedAdd(float speedAdd) { }

    /// <summary>About how high the actor's head is above its feet, in units. Numbers appear over it.</summary>
    public virtual float GetColliderBoxY() => 1;

    public virtual void OnTransform(uint model, uint idMonster) { }

    /// <summary>Returns a node of the actor's model by name.</summary>
    public virtual Node? GetTransfromNode(string name) => null;

    /// <summary>Plays an effect on a node of the model. Without a node name, it plays larger, on the chest, and not endlessly.</summary>
    public Effect? PlayFX(string fx, string linkpoint)
    {
        if (fx.Length == 0 || !GameApplication.Instance.IsWatched)
            return null;
        var effects = GameApplication.Instance.Library.Effects;
        bool free = linkpoint.Length == 0, rises = effects.StartsOnGround(fx);
        var node = rises ? GetTransform() : GetTransfromNode(free ? ChestNode : linkpoint) ?? GetTransform();
        if (!node)
            return null;
        var effect = effects.Play(fx, node!, size: free && !rises ? SkillEffectSize : 1);
        if (free && float.IsPositiveInfinity(effect.Remaining))
            effect.Later("end", EndlessEffectSeconds, effect.Stop);
        return effect;
    }

    /// <summary>Seconds left of the current clip; 1 without a clip.</summary>
    public float GetAnimContinueTime() => _anim is { Clip: not null } ? _anim.SecondsLeft : 1;

    /// <summary>Adds to the actor's size factor, which then changes gradually. The negative value undoes it.</summary>
    public void OnScaleObject(float scale) => _scaleTo += scale;

    /// <summary>Shows a new model as large as the old one. Its size then changes gradually to its own.</summary>
    /// <param name="size">The height of the old model divided by that of the new one.</param>
    protected void GrowFrom(float size)
    {
        _scaleObject *= size;
        _growth = Math.Abs(_scaleTo - _scaleObject) / TransformSeconds;
        _objModel!.Scale = _scaleOrg * _scaleObject;
    }

    void UpdateScale(float dt)
    {
        if (_scaleObject == _scaleTo)
            _growth = GrowthSpeed;
        else if (_objModel is { Gone: false, Active: true } model)
        {
            _scaleObject += Math.Clamp(_scaleTo - _scaleObject, -_growth * dt, _growth * dt);
            model.Scale = _scaleOrg * _scaleObject;
        }
    }
}
