using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Energy, which comes back by itself. Each way down takes some.
public sealed partial class Player
{
    const float SavesEvery = 60; // seconds

    /// <summary>Seconds that he has been played.</summary>
    [Saved] public double _fGameTime;

    /// <summary>From when on the next point is counted; 0 while he has all that he can have.</summary>
    [Saved] public RandomData._UINT _uLastEngeryAddTime;

    float _sinceSave;

    public long GetEnergy() => _purses[Resource.Energy].Held;

    public int GetEnergyMax()
    {
        var config = DataManager.Instance().GetGameConfig();
        return (IsVIP() ? config._VIPEnergyMax : config._uEnergyMax).data + (int)_roleRight.GetAddVauleByType(eAETEnergyLimit);
    }

    /// <summary>So much more would not be too much.</summary>
    public bool CanAddEnergy(long val) => GetEnergyMax() >= GetEnergy() + val;

    /// <param name="bought">He has paid for it.</param>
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

    /// <summary>Seconds until the next point comes, while one is on its way.</summary>
    public int GetNextEnergyTime() =>
        DataManager.Instance().GetGameConfig()._uPerEnergyTime.data + (int)(_uLastEngeryAddTime.data - GameApplication.Instance.GetServerTime());

    /// <summary>What goes on wherever he is: time passes, energy comes back, and he is saved while he stands about.</summary>
    public void UpdateFix(float dt)
    {
        _fGameTime += dt;
        _sinceSave += dt;
        if (_sinceSave > SavesEvery && !IsMoving() && !_bFightingStatus)
        {
            _sinceSave = 0;
            DataManager.Instance().SaveUserData();
        }
        CoolDown(dt);
        RegainEnergy();
        if (!GameApplication.Instance.IsInGame)
            UpdateMines();
        if (_owed.Count > 0)
            TakeOwed();
        if (_bAttrNeedCalculate && GameApplication.Instance.Mode == FightMode.None) // elsewhere his own step does it
            CalaculatePlayerAttr();
    }

    /// <summary>Gives at once all that a long time brought, as far as he can hold it.</summary>
    void RegainEnergy()
    {
        uint now = GameApplication.Instance.GetServerTime(), since = _uLastEngeryAddTime.data, each = (uint)DataManager.Instance().GetGameConfig()._uPerEnergyTime.data;
        if (now == 0)
            return;
        if (GetEnergy() >= GetEnergyMax()) // he may hold less than before
            _uLastEngeryAddTime.data = 0;
        else if (since == 0 || since > now) // it begins, or the server's clock went back
            _uLastEngeryAddTime.data = now;
        else if (each > 0 && (now - since) / each is > 0 and var points)
        {
            _uLastEngeryAddTime.data += points * each;
            AddEnergy(Math.Min(points, GetEnergyMax() - GetEnergy()));
            uiManager.Instance.Changed(); // nobody clicked, and he may be looking at it
        }
    }
}
