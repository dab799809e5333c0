namespace Gloamhold;

// What waits for him in the depth.
public sealed partial class Player
{
    static readonly (uint Layer, uint Pet)[] _petsOfDepth = [(10, 1000000), (50, 1010000)];

    /// <summary>The layer from which on there are rides.</summary>
    public const uint RideLayer = 400;
    const uint FirstRide = 1;

    /// <summary>The deepest layer to which the first step costs nothing.</summary>
    const uint LastFreeStep = 100;

    /// <summary>He has never been behind that layer's door, and the first step through it will cost him nothing.</summary>
    public bool HasFreeStep(uint layer) => layer >= GetMaxMapLev() && layer < LastFreeStep;

    /// <summary>He has beaten a gatekeeper. If he has never been behind that door, others hear of it, and he can go home and begin there.</summary>
    /// <returns>The step through that door is free.</returns>
    public bool DidOpenWay(uint layer)
    {
        if (layer < GetMaxMapLev())
            return false;
        var game = GameApplication.Instance;
        game.Network?.SaveDoorOpened(layer);
        uint next = Math.Min(layer + 1, (uint)DataManager.Instance().GetGameConfig()._maxMapLevel);
        bool free = HasFreeStep(layer);
        if (SetMaxMapLev(next))
            game.Windows.HintText(game.Texts.Format(free ? "@layerOpensFree" : "@layerOpens", next));
        return free;
    }

    /// <summary>Brings home the pets, the ride and the skins of all layers that he has seen, and room for more things there.</summary>
    /// <param name="fallen">He was carried home: the animals come along, the skins wait until he walks.</param>
    public void TakeRewardsOfDepth(bool fallen)
    {
        foreach (var (layer, pet) in _petsOfDepth)
            if (GetMaxMapLev() >= layer && !HasPetType(pet))
                OnGetPet(pet);
        if (GetMaxMapLev() >= RideLayer && GameSwitch._rideSwitch)
            OnGetRide(FirstRide);
        while (GrowPlaces(bag: false))
            uiManager.Instance.HintText("8078");
        if (!fallen)
            TakeSkins(SkinSource.Layer, GetMaxMapLev());
    }
}
