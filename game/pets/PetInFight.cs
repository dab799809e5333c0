namespace Gloamhold;

/// <summary>Shows a pet beside its owner in a fight. The pet glows while its skill is ready.</summary>
sealed class PetInFight(IPlayer owner, Pet pet) : Component
{
    Effect? _shine;

    protected override void OnCreated() => pet.CreateModel(Node);

    protected override void OnFrame()
    {
        bool ready = owner.GetPlayerSkill().GetCurrentPetSkill(pet._data!._idSkill)?.IsInCoolTime() == false;
        if (ready == _shine is not null)
            return;
        _shine?.Stop();
        _shine = ready ? GameApplication.Instance.Library.Effects.Play("petready", Node) : null;
    }
}
