using System.Text.Json.Nodes;

namespace Gloamhold;

// Announces the hero's feats in the notice line.
public sealed partial class Player
{
    const uint FeatLayerInterval = 50, FeatStepInterval = 10, AllGearPlaces = 10;
    const uint FirstSingleSlotFeat = 50; // from this strengthening step on, a single gear slot counts as a feat

    /// <summary>Shows a feat of the hero in the notice line.</summary>
    /// <param name="words">The numbers in the text, by the names that <see cref="Feats"/> uses.</param>
    internal void AnnounceFeat(string feat, params ReadOnlySpan<(string Key, uint Number)> words)
    {
        var told = new JsonObject { ["action"] = feat, ["who"] = GetName() };
        foreach (var (key, number) in words)
            told[key] = number;
        GameApplication.Instance.FeatAchieved?.Invoke(told);
    }

    /// <summary>New pets, rides and skins. They are presented one by one when the hero has time.</summary>
    public readonly Queue<(ActorKind Kind, uint Id)> Newcomers = [];

    /// <summary>True if the <see cref="Herald"/> has shown something since the hero came home.</summary>
    internal bool HasHeraldCalled { get; set; }

    /// <summary>True if the player has been told that a free pet waits for the hero in the town.</summary>
    internal bool IsPetRewardAnnounced { get; set; }

    public override bool OnGetPet(uint idPet)
    {
        if (!base.OnGetPet(idPet))
            return false;
        Newcomers.Enqueue((ActorKind.Pet, idPet));
        AnnounceFeat("getpet", ("what", idPet));
        return true;
    }

    public override bool OnGetRide(uint idRide)
    {
        if (!base.OnGetRide(idRide))
            return false;
        Newcomers.Enqueue((ActorKind.Ride, idRide));
        AnnounceFeat("getride", ("what", idRide));
        return true;
    }

    /// <summary>Announces every tenth strengthening step that all gear slots have reached, and later also those of a single slot.</summary>
    void AnnounceStrengthening(uint slot, uint step)
    {
        if (step % FeatStepInterval != 0)
            return;
        bool all = true;
        for (uint other = 0; other < AllGearPlaces; other++)
            all &= GetEquipmentStrengthen(other) >= step;
        if (all || step >= FirstSingleSlotFeat)
            AnnounceFeat("strengthenpos", ("what", all ? AllGearPlaces : slot), ("level", step));
    }
}
