namespace Gloamhold;

/// <summary>The hero whom the player leads: all that he is, owns and has done.</summary>
public sealed partial class Player : IPlayer
{
    const uint StarterPotion = 401001;
    const int StarterPotions = 5;
    const long ExtraStarterGems = 100;

    const long RenamePrice = 100; // gems

    static readonly uint[] _starterGear = [102001, 106001, 111001];

    /// <summary>The highest power that the hero has ever had.</summary>
    [Saved] public RandomData._UINT _uMaxFightValue;

    public Player()
    {
        (_task, _dialyTask, _archievement) = (new(this), new(this), new(this));
        (_exploreTask, Sweep) = (new(this), new(this));
        _itemPackage = new(this, CommonDefine._packageSize + CommonDefine._storeSize);
        _tempPackage = new(this, CommonDefine._tempPackageSize);
        for (int slot = 0; slot < CommonDefine._tempPackageSize; slot++)
            _tempPackage.SetOpen(slot, true);
        ResetPackageOpenFlag(bInGame: false);
        _purses[Resource.PvpTokens].Held = DailyTokens;
    }

    /// <summary>Returns the hero's name, or the word "hero" if he has none yet.</summary>
    public override string GetName() => HasName ? _sName : GameApplication.Instance.Texts["@hero"];

    /// <summary>The price for another name, in gems; the first one is free.</summary>
    public long PriceOfName => HasName ? RenamePrice : 0;

    /// <summary>Gives the hero a name that nobody else has. Returns false if he can't pay.</summary>
    public bool Rename(string name)
    {
        if (!Pay(PriceOfName, nameof(Rename)))
            return false;
        SetName(name);
        DataManager.Instance().SaveUserData();
        GameApplication.Instance.Network?.SavePlayerBaseInfo();
        return true;
    }

    /// <summary>Loads the hero from a save. Without one, creates a new hero with the starter gear.</summary>
    public override void Create(string? data)
    {
        bool fresh = string.IsNullOrEmpty(data);
        if (fresh)
            SetUpNewHero();
        base.Create(data);
        if (!fresh)
            return;
        ResetHp(GetMaxHp());
        ResetMp(GetMaxMp());
    }

    public override void CalaculatePlayerAttr()
    {
        bool wasInvisible = _bInvisibleStatus;
        base.CalaculatePlayerAttr();
        if (wasInvisible != _bInvisibleStatus)
            UpdateTransparency();
        if (GameApplication.Instance.Mode == FightMode.None)
            _uMaxFightValue.data = Math.Max(_uMaxFightValue.data, GetFightVaule());
        ReportProgress();
    }

    public override void CreateModel(Node parent, bool showSkin)
    {
        base.CreateModel(parent, showSkin);
        UpdateTransparency();
    }

    /// <summary>Makes the hero transparent, from 0 for opaque to 1 for invisible.</summary>
    public void ShowTransparent(float fVal) => SetGuise("hidden", new() { Alpha = 1 - fVal });

    void UpdateTransparency() => ShowTransparent(_bInvisibleStatus ? .8f : 0);

    void SetUpNewHero()
    {
        _uFace = FirstFace; // the portrait that looks like him; rivals have random ones
        var config = DataManager.Instance().GetGameConfig();
        AddEnergy(GetEnergyMax());
        AddMoney(config._uInitCoin.data);
        AddGem(config._uInitGem.data + ExtraStarterGems);
        foreach (uint gear in _starterGear)
            if (DataManager.Instance().GetItemData(gear) is { } data)
                _equipPackage.CreateNewItem(gear, 1, out _, idxFixSlot: (int)data._subType);
        Gain(StarterPotion, StarterPotions);
    }
}
