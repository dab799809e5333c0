using System.Numerics;

namespace Gloamhold;

/// <summary>Whoever fights: the hero, the heroes of other players, monsters.</summary>
public abstract partial class IRole
{
    const float MostSlowed = -.9f; // together, slowing statuses must not stop time or turn it round

    public readonly RoleAttr _roleAttr = new();
    public readonly RoleStatus _roleStatus;
    public readonly RoleRight _roleRight;
    protected readonly DamageNumbers _numbers;

    /// <summary>The attributes are worked out anew with the next step.</summary>
    protected bool _bAttrNeedCalculate;

    protected IRole() => (_roleStatus, _roleRight, _numbers) = (new(this), new(this), new(this));

    public Node? _objModel { get; protected set; }

    protected Animator? _anim { get; set; }

    public RoleAttr GetAttr() => _roleAttr;

    public RoleStatus GetRoleStatus() => _roleStatus;

    public RoleRight GetRoleRight() => _roleRight;

    public void SetAttrNeedCalculate() => _bAttrNeedCalculate = true;

    public virtual string GetName() => "UNKNOW";

    public virtual uint GetLevel() => 1;

    public virtual string GetFaceUrl() => "";

    // The primary attributes count without their percent bonus.
    public virtual int GetStrengthVal() => (int)_roleAttr._arrAttrVal[(int)eRoleAttr.eRAStrAttrVal];

    public virtual int GetIntellectVal() => (int)_roleAttr._arrAttrVal[(int)eRoleAttr.eRAIntAttrVal];

    public virtual int GetAgillityVal() => (int)_roleAttr._arrAttrVal[(int)eRoleAttr.eRAAgiAttrVal];

    public virtual int GetVitalityVal() => (int)_roleAttr._arrAttrVal[(int)eRoleAttr.eRAVitAttrVal];

    /// <summary>Milliseconds from one blow to the next.</summary>
    public float GetAttackSpeedMS()
    {
        float own = _roleAttr._arrAttrVal[(int)eRoleAttr.eRAAttackSpeedMS], quicker = _roleAttr._arrAttrPercent[(int)eRoleAttr.eRAAttackSpeedMS];
        return (own != 0 ? own : DataManager.Instance().GetGameConfig()._fAttackSpeedBaseMS) / (1 + Math.Max(quicker, MostSlowed));
    }

    public virtual Node? GetTransform() => null;

    public Vector3 GetPosition() => GetTransform()?.WorldPosition ?? default;

    /// <summary>Who stands with it in a fight. It is one of them itself.</summary>
    public virtual uint GetTeamMemberAmount() => 1;

    public virtual IRole GetTeamMemberByIdx(uint idx) => this;

    public virtual Pet? GetCurrentFollowPet() => null;

    public virtual void CreateModel(Node parent, bool showSkin) { }

    public virtual void Destory() { }
}
