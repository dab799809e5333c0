namespace Gloamhold;

// The glow of the hero's weapon: that of its strengthening level, unless a more important effect replaces it for a while.
public abstract partial class IPlayer
{
    const string Blade = "weaponfx";

    Effect? _strength, _passing;
    _eWeaponEffect _passingFor;

    /// <summary>Shows the glow for the weapon's strengthening level.</summary>
    public void ShowStrengthenEffect()
    {
        var weapon = _equipPackage.GetItemByIdx(Weapon);
        string glow = DataManager.Instance().GetStrengthenData(Weapon, weapon?.GetEquipmentStrengthen(this) ?? 0)?._strEffect ?? "";
        if (_strength && _strength.Name == glow)
            return;
        _strength?.Stop();
        _strength = _passing ? null : Glow(glow);
    }

    /// <summary>Makes the weapon glow, unless it already glows for a reason that is at least as important.</summary>
    /// <param name="continueTime">In seconds; 0 until <see cref="RemoveWeaponEffect"/> is called.</param>
    public override void ShowWeaponEffect(string strEffect, float continueTime, _eWeaponEffect priority)
    {
        if (strEffect.Length == 0 || !_figure || _passing && _passingFor <= priority)
            return;
        _passing?.Stop();
        _strength?.Stop();
        (_passing, _passingFor, _strength) = (Glow(strEffect), priority, null);
        if (_passing && continueTime > 0)
            _passing.Later("glow", continueTime, () => RemoveWeaponEffect(strEffect, priority));
    }

    public override void RemoveWeaponEffect(string strEffect, _eWeaponEffect priority)
    {
        if (!_passing || _passingFor != priority || _passing.Name != strEffect)
            return;
        _passing.Stop();
        _passing = null;
        ShowStrengthenEffect();
    }

    Effect? Glow(string effect) => effect.Length > 0 && Worn(Weapon).Length > 0 && GameApplication.Instance.IsWatched && _figure
        ? GameApplication.Instance.Library.Effects.Play(effect, _figure.Socket(Blade)) : null;
}
