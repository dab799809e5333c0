namespace Gloamhold;

// The glow of the hero's weapon: that of its strengthening level, unless a more important effect replaces it for a while.
public abstract partial class IPlayer
{
    const string BladeSocket = "weaponfx";

    Effect? _strengthenGlow, _temporaryGlow;
    _eWeaponEffect _temporaryPriority;

    public void ShowStrengthenEffect()
    {
        var weapon = _equipPackage.GetItemByIdx(WeaponSlot);
        string glow = DataManager.Instance().GetStrengthenData(WeaponSlot, weapon?.GetEquipmentStrengthen(this) ?? 0)?._strEffect ?? "";
        if (_strengthenGlow && _strengthenGlow.Name == glow)
            return;
        _strengthenGlow?.Stop();
        _strengthenGlow = _temporaryGlow ? null : PlayWeaponGlow(glow);
    }

    /// <summary>Makes the weapon glow, unless it already glows for a reason that is at least as important.</summary>
    /// <param name="continueTime">The duration in seconds; 0 if the weapon glows until <see cref="RemoveWeaponEffect"/> is called.</param>
    public override void ShowWeaponEffect(string strEffect, float continueTime, _eWeaponEffect priority)
    {
        if (strEffect.Length == 0 || !_figure || _temporaryGlow && _temporaryPriority <= priority)
            return;
        _temporaryGlow?.Stop();
        _strengthenGlow?.Stop();
        (_temporaryGlow, _temporaryPriority, _strengthenGlow) = (PlayWeaponGlow(strEffect), priority, null);
        if (_temporaryGlow && continueTime > 0)
            _temporaryGlow.Later("glow", continueTime, () => RemoveWeaponEffect(strEffect, priority));
    }

    public override void RemoveWeaponEffect(string strEffect, _eWeaponEffect priority)
    {
        if (!_temporaryGlow || _temporaryPriority != priority || _temporaryGlow.Name != strEffect)
            return;
        _temporaryGlow.Stop();
        _temporaryGlow = null;
        ShowStrengthenEffect();
    }

    Effect? PlayWeaponGlow(string effect) => effect.Length > 0 && GetGearModel(WeaponSlot).Length > 0 && GameApplication.Instance.IsWatched && _figure
        ? GameApplication.Instance.Library.Effects.Play(effect, _figure.Socket(BladeSocket)) : null;
}
