namespace Gloamhold;

// The control scheme that the player has chosen.
public sealed partial class Player
{
    [Saved("CtrlType")] uint _uCtrlType;

    public HeroControl Control
    {
        get => (HeroControl)Math.Min(_uCtrlType, (uint)HeroControl.FixedPad);
        set
        {
            _uCtrlType = (uint)value;
            DataManager.Instance().SaveUserData();
        }
    }
}
