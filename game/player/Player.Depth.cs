namespace Gloamhold;

// Rewards for reaching deeper layers.
public sealed partial class Player
{
    static readonly (uint Layer, uint Pet)[] _petsOfDepth = [(10, 1000000), (50, 1010000)];

    /// <summary>The layer that a hero must have reached to get his first ride.</summary>
    public const uint RideLayer = 400;
    const uint FirstRide = 1;

    /// <summary>The deepest layer that costs no energy when it is entered for the first time.</summary>
    const uint LastFreeLayer = 100;

    /// <summary>True if the hero has never been below this layer, and the first way down costs no energy.</summary>
    public bool IsNextLayerFree(uint layer) => layer >= GetMaxMapLev() && layer < LastFreeLayer;

    /// <summary>Called when a gatekeeper is beaten. The first time, it tells the server and makes the next layer available from home.</summary>
    /// <returns>True if the way down costs no energy.</returns>
    public bool OnGatekeeperBeaten(uint layer)
    {
        if (layer < GetMaxMapLev())
            return false;
        var game = GameApplication.Instance;
        game.Network?.SaveDoorOpened(layer);
        uint next = Math.Min(layer + 1, (uint)DataManager.Instance().GetGameConfig()._maxMapLevel);
        bool free = IsNextLayerFree(layer);
        if (SetMaxMapLev(next))
            game.Windows.HintText(game.Texts.Format(free ? "@layerOpensFree" : "@layerOpens", next));
        return free;
    }

    /// <summary>Gives the hero the pets, ride, skins and storage slots that his deepest layer has earned. Called when he comes home.</summary>
    /// <param name="fallen">True if the hero has died. The skins then wait until he comes home alive.</param>
    public void TakeRewardsOfDepth(bool fallen)
    {
        foreach (var (layer, pet) in _petsOfDepth)
            if (GetMaxMapLev() >= layer && !HasPetType(pet))
                OnGetPet(pet);
        if (GetMaxMapLev() >= RideLayer && GameSwitch._rideSwitch)
            OnGetRide(FirstRide);
        while (OpenReachedSlots(bag: false))
            uiManager.Instance.HintText("8078");
        if (!fallen)
            TakeSkins(SkinSource.Layer, GetMaxMapLev());
    }
}
