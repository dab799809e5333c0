using System.Text.Json.Nodes;

namespace Gloamhold;

// On each layer, the hero can choose one of three advantages. He keeps it until he leaves the layer.
public sealed partial class GameMap
{
    uint[] _arrRichAddonRight = [];
    bool _richAddon; // the three advantages have been drawn

    /// <summary>Raised when the player can choose one of these advantages, with <see cref="ChooseAdvantage"/>.</summary>
    public event Action<uint[]>? AdvantagesOffered;

    /// <summary>The id of the chosen advantage; 0 for none.</summary>
    public uint RichAddonRight { get; private set; }

    /// <summary>Called when the hero enters the layer or returns to it. Offers the advantages, if none is chosen yet, and promised sockets.</summary>
    public void OnHeroArrived(Player hero)
    {
        if (Race is not null)
            return; // nothing may interrupt a race against the clock
        if (RichAddonRight != 0 && !hero.GetRoleRight()._arrRightList.Exists(right => right._id == RichAddonRight && right._removeCondition == _eRightEvent.LeaveMap))
            hero.GetRoleRight().AddRight(RichAddonRight, _eRightEvent.LeaveMap);
        if (!_richAddon && GameSwitch._bSwitchAddStauts)
            (_richAddon, _arrRichAddonRight) = (true, DataManager.Instance().GetLayerRichData(Layer)?.RandomAddon() ?? []);
        if (RichAddonRight == 0 && GameSwitch._bSwitchAddStauts && _arrRichAddonRight.Any(static id => DataManager.Instance().GetRightData(id) is not null))
            AdvantagesOffered?.Invoke(_arrRichAddonRight);
        if (SocketsToOpen > 0)
            SocketsPromised?.Invoke();
    }

    /// <summary>Gives the hero one of the offered advantages. The choice is final.</summary>
    public void ChooseAdvantage(uint right)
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
        _arrRichAddonRight = ServerLists.Ids(saved["_arrRichAddonRight"].Text());
    }
}
