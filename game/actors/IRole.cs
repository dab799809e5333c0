using System.Numerics;

namespace Gloamhold;

/// <summary>An actor that can fight: the hero, a rival or a monster.</summary>
public abstract partial class IRole
{
    const float MinSpeedBonus = -.9f; // the lowest bonus to attack speed: at -1, the interval between blows would be infinite

    public readonly RoleAttr _roleAttr = new();
    public readonly RoleStatus _roleStatus;
    public readonly RoleRight _roleRight;
    protected readonly DamageNumbers _numbers;

    /// <summary>True if the attributes must be recalculated in the next step.</summary>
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

    // The values of the primary attributes, without the percent bonus.
    public virtual int GetStrengthVal() => (int)_roleAttr._arrAttrVal[(int)eRoleAttr.eRAStrAttrVal];

    public virtual int GetIntellectVal() => (int)_roleAttr._arrAttrVal[(int)eRoleAttr.eRAIntAttrVal];

    public virtual int GetAgillityVal() => (int)_roleAttr._arrAttrVal[(int)eRoleAttr.eRAAgiAttrVal];

    public virtual int GetVitalityVal() => (int)_roleAttr._arrAttrVal[(int)eRoleAttr.eRAVitAttrVal];

    /// <summary>Milliseconds between two blows.</summary>
    public float GetAttackSpeedMS()
    {
        float own = _roleAttr._arrAttrVal[(int)eRoleAttr.eRAAttackSpeedMS], quicker = _roleAttr._arrAttrPercent[(int)eRoleAttr.eRAAttackSpeedMS];
        return (own != 0 ? own : DataManager.Instance().GetGameConfig()._fAttackSpeedBaseMS) / (1 + Math.Max(quicker, MinSpeedBonus));
    }

    public virtual Node? GetTransform() => null;

    public Vector3 GetPosition() => GetTransform()?.WorldPosition ?? default;

    /// <summary>The number of actors on this one's side of the fight, including itself.</summary>
    public virtual uint GetTeamMemberAmount() => 1;

    public virtual IRole GetTeamMemberByIdx(uint idx) => this;

    public virtual Pet? GetCurrentFollowPet() => null;

    public virtual void CreateModel(Node parent, bool showSkin) { }

    public virtual void Destory() { }
}
