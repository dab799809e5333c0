using System.Text.Json.Nodes;

namespace Gloamhold;

// What he has done that the whole town talks about.
public sealed partial class Player
{
    const uint ProudLayers = 50, ProudSteps = 10, AllPlaces = 10;
    const uint ProudStep = 50; // from here on a single place is worth a line

    /// <summary>Lets the notice line tell a feat of his.</summary>
    /// <param name="words">The numbers that <see cref="Feats"/> knows it by.</param>
    internal void Boast(string feat, params ReadOnlySpan<(string Key, uint Number)> words)
    {
        var told = new JsonObject { ["action"] = feat, ["who"] = GetName() };
        foreach (var (key, number) in words)
            told[key] = number;
        GameApplication.Instance.Boasted?.Invoke(told);
    }

    /// <summary>Who and what has come to him for good. He sees them one by one, when he has time.</summary>
    public readonly Queue<(ActorKind Kind, uint Id)> Newcomers = [];

    /// <summary>The herald has come to him since he is at home, …</summary>
    internal bool IsCalled { get; set; }

    /// <summary>… and has told him that a pet waits for him in the town.</summary>
    internal bool IsPromised { get; set; }

    public override bool OnGetPet(uint idPet)
    {
        if (!base.OnGetPet(idPet))
            return false;
        Newcomers.Enqueue((ActorKind.Pet, idPet));
        Boast("getpet", ("what", idPet));
        return true;
    }

    public override bool OnGetRide(uint idRide)
    {
        if (!base.OnGetRide(idRide))
            return false;
        Newcomers.Enqueue((ActorKind.Ride, idRide));
        Boast("getride", ("what", idRide));
        return true;
    }

    /// <summary>Every tenth step of all places is a feat, and later that of a single one.</summary>
    void BoastOfStep(uint place, uint step)
    {
        if (step % ProudSteps != 0)
            return;
        bool all = true;
        for (uint other = 0; other < AllPlaces; other++)
            all &= GetEquipmentStrengthen(other) >= step;
        if (all || step >= ProudStep)
            Boast("strengthenpos", ("what", all ? AllPlaces : place), ("level", step));
    }
}
