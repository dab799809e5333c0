namespace Gloamhold;

/// <summary>What a daily task counts.</summary>
public enum eDialyTaskType
{
    Login,
    KillBoss,
    UseEnergy,
    RefreshShop,
    BuyShop,
    Arena,
    Tower,
    SlotCall,
    SellEquipment,
    Share,
    WorldMineWar,
    Max,
}
