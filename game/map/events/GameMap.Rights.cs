using System.Text.Json.Nodes;

namespace Gloamhold;

// The layer offers the hero one of three advantages, which he keeps until he leaves it.
public sealed partial class GameMap
{
    uint[] _arrRichAddonRight = [];
    bool _richAddon; // the offer has been drawn

    /// <summary>He may choose one of these, with <see cref="Choose"/>.</summary>
    public event Action<uint[]>? Offered;

    /// <summary>The advantage that he has chosen; 0 for none.</summary>
    public uint RichAddonRight { get; private set; }

    /// <summary>The hero is on the layer, for the first time or again: he is offered what he hasn't chosen yet, and finds what he was promised.</summary>
    public void Welcome(Player hero)
    {
        if (Race is not null)
            return; // nobody has time for that
        if (RichAddonRight != 0 && !hero.GetRoleRight()._arrRightList.Exists(right => right._id == RichAddonRight && right._removeCondition == _eRightEvent.LeaveMap))
            hero.GetRoleRight().AddRight(RichAddonRight, _eRightEvent.LeaveMap);
        if (!_richAddon && GameSwitch._bSwitchAddStauts)
            (_richAddon, _arrRichAddonRight) = (true, DataManager.Instance().GetLayerRichData(Layer)?.RandomAddon() ?? []);
        if (RichAddonRight == 0 && GameSwitch._bSwitchAddStauts && _arrRichAddonRight.Any(static id => DataManager.Instance().GetRightData(id) is not null))
            Offered?.Invoke(_arrRichAddonRight);
        if (SocketsToOpen > 0)
            SocketsPromised?.Invoke();
    }

    /// <summary>Takes one of those that the layer offers. He can't change his mind.</summary>
    public void Choose(uint right)
    {
        if (RichAddonRight != 0 || !_arrRichAddonRight.Contains(right))
            return;
        RichAddonRight = right;
        Hero.GetRoleRight().AddRight(right, _eRightEvent.LeaveMap);
        DataManager.Instance().SaveUserData();
    }

    void PackRights(JsonObject saved)
    {
        saved["_richAddon"] = _richAddon ? 1 : 0;
        saved["_richAddonRight"] = RichAddonRight;
        if (_arrRichAddonRight.Length > 0)
            saved["_arrRichAddonRight"] = string.Join(';', _arrRichAddonRight);
    }

    void UnpackRights(JsonObject saved)
    {
        (_richAddon, RichAddonRight) = (saved["_richAddon"].As(0u) == 1, saved["_richAddonRight"].As(0u));
        _arrRichAddonRight = Told.Ids(saved["_arrRichAddonRight"].Text());
    }
}
