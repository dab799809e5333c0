using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Energy, which refills over time. Each way down costs some.
public sealed partial class Player
{
    const float SaveInterval = 60; // seconds

    /// <summary>How long the hero has been played, in seconds.</summary>
    [Saved] public double _fGameTime;

    /// <summary>The server time from which the next point of energy is counted; 0 while the energy is full.</summary>
    [Saved] public RandomData._UINT _uLastEngeryAddTime;

    float _sinceSave;

    public long GetEnergy() => _purses[Resource.Energy].Held;

    public int GetEnergyMax()
    {
        var config = DataManager.Instance().GetGameConfig();
        return (IsVIP() ? config._VIPEnergyMax : config._uEnergyMax).data + (int)_roleRight.GetAddVauleByType(eAETEnergyLimit);
    }

    /// <summary>True if this much more energy stays within the hero's maximum.</summary>
    public bool CanAddEnergy(long val) => GetEnergyMax() >= GetEnergy() + val;

    public void AddEnergy(long val, bool bought = false)
    {
        _purses[Resource.Energy].Add(val, bought);
        if (val < 0)
            Did(Deed.SpentEnergy, -val);
        if (GetEnergy() >= GetEnergyMax())
            _uLastEngeryAddTime.data = 0;
        else if (_uLastEngeryAddTime.data == 0)
            _uLastEngeryAddTime.data = GameApplication.Instance.GetServerTime();
    }

    /// <summary>Returns the seconds until the next point of energy. Only valid while the energy isn't full.</summary>
    public int GetNextEnergyTime() =>
        DataManager.Instance().GetGameConfig()._uPerEnergyTime.data + (int)(_uLastEngeryAddTime.data - GameApplication.Instance.GetServerTime());

    /// <summary>Updates cooldowns and energy, wherever the hero is. Also saves him every minute, but not while he walks or fights.</summary>
    public void UpdateFix(float dt)
    {
        _fGameTime += dt;
        _sinceSave += dt;
        if (_sinceSave > SaveInterval && !IsMoving() && !_bFightingStatus)
        {
            _sinceSave = 0;
            DataManager.Instance().SaveUserData();
        }
        UpdateCooldowns(dt);
        RegainEnergy();
        if (!GameApplication.Instance.IsInGame)
            UpdateMines();
        if (_owed.Count > 0)
            GiveKeptItems();
        if (_bAttrNeedCalculate && GameApplication.Instance.Mode == FightMode.None) // on layers and in fights the hero's own update does this
        {
            CalaculatePlayerAttr();
            uiManager.Instance.Changed(); // on a fast screen this comes some frames after the click that has changed his attributes
        }
    }

    /// <summary>Adds the energy for all the time since the last point, up to the hero's maximum.</summary>
    void RegainEnergy()
    {
        uint now = GameApplication.Instance.GetServerTime(), since = _uLastEngeryAddTime.data, each = (uint)DataManager.Instance().GetGameConfig()._uPerEnergyTime.data;
        if (now == 0)
            return;
        if (GetEnergy() >= GetEnergyMax()) // the maximum may have dropped
            _uLastEngeryAddTime.data = 0;
        else if (since == 0 || since > now) // the count begins, or the server's clock was set back
            _uLastEngeryAddTime.data = now;
        else if (each > 0 && (now - since) / each is > 0 and var points)
        {
            _uLastEngeryAddTime.data += points * each;
            AddEnergy(Math.Min(points, GetEnergyMax() - GetEnergy()));
            uiManager.Instance.Changed(); // no click has caused a refresh, but the energy may be on the screen
        }
    }
}
