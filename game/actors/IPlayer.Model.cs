namespace Gloamhold;

// How a hero looks: his body or a skin, with gear, wings and a ride.
public abstract partial class IPlayer
{
    internal const string PlainModel = "hero", CloakedModel = "wanderer"; // the cloak leaves no room for wings
    const string SeatSocket = "sit";
    const int WeaponSlot = (int)UIEquipmentType.eEquipWeapon;

    /// <summary>The sockets of the model for the gear of each <see cref="UIEquipmentType"/>.</summary>
    static readonly string[][] _sockets =
    [
        ["HEAD"], ["ARMOR"], ["RSHOULDER", "LSHOULDER"], ["RTROUSERS", "LTROUSERS"], ["RBOOTS", "LBOOTS"],
        ["RGLOVES", "LGLOVES"], ["NECKLACE"], ["RING"], ["LSHIELD"], ["WEAPON", "BACKWEAPON"],
    ];

    Node? _root, _ride;
    Figure? _figure;
    bool _weaponOnBack;

    /// <summary>True while the hero is shown in a skin. Of his gear, only the weapon is visible then.</summary>
    public bool _showSkin { get; private set; }

    public override Node? GetTransform() => _root;

    public override Node? GetTransfromNode(string name) => _objModel?.Find(name);

    public override void CreateModel(Node parent, bool showSkin)
    {
        Destory();
        var skin = DataManager.Instance().GetSkinData(_curSkin.data);
        _showSkin = showSkin && skin is not null && _curSkin.data != PlainSkin; // the player may try on a skin that the hero doesn't own
        if (!_showSkin && (skin is null || !HaveGetSkin(_curSkin.data)))
            _curSkin.data = PlainSkin;
        var library = GameApplication.Instance.Library;
        _root = parent;
        _objModel = new("player", parent);
        _figure = _objModel.Add(new Figure(library.Models, _showSkin ? skin!._prefab : PlainModel));
        if (GameApplication.Instance.IsWatched)
            _objModel.Add(new ClipEffects(library, GameApplication.Instance.Sound));
        _objModel.Add(new AnimCallbackEx(this));
        _anim = _figure.Animator;
        _anim.Ended += OnEnded;
        _scaleOrg = _objModel.Scale;
        _weaponOnBack = true;
        for (int slot = 0; slot < GearSlots; slot++)
            ShowEquip(slot);
        ShowWing();
        ShowRide(GameApplication.Instance.IsInGame);
        PlayAnim("IDLE");
        ShowStrengthenEffect();
        _roleStatus.ShowWeaponEffect();
    }

    public override void Destory()
    {
        SetRunning(false);
        GetCurrentFollowPet()?.Destory();
        _ride?.Destroy();
        _objModel?.Destroy();
        (_root, _ride, _objModel, _figure, _anim) = (null, null, null, null, null);
    }

    /// <summary>Shows the current item of a gear slot, or none if the slot is empty.</summary>
    public void ShowEquip(int slot)
    {
        if (_showSkin && slot != WeaponSlot)
            return;
        string model = GetGearModel(slot);
        foreach (string socket in _sockets[slot])
            Wear(socket, slot != WeaponSlot || socket == "BACKWEAPON" == _weaponOnBack ? model : ""); // the weapon has two sockets, of which one stays empty
    }

    /// <summary>The model for windows that show the hero: his skin, or his plain body.</summary>
    public string GetViewModel() => DataManager.Instance().GetSkinData(_curSkin.data) is { } skin && _curSkin.data != PlainSkin ? skin._prefab : PlainModel;

    /// <summary>Shows the hero's gear and wings on a figure, and nothing else. A figure in a skin only gets the weapon.</summary>
    public void Dress(Figure figure)
    {
        bool plain = figure.Model is PlainModel or CloakedModel;
        for (int slot = 0; slot < GearSlots; slot++)
            foreach (string socket in _sockets[slot])
                if (socket != "BACKWEAPON")
                    figure.Wear(socket, plain || slot == WeaponSlot ? GetGearModel(slot) : "");
        figure.Wear("WING", plain ? DataManager.Instance().GetWingData(GetWingView(), uStarLevel: 0, uCornLevel: 0)?._prefab ?? "" : "");
    }

    /// <summary>Shows these pieces of gear on a figure without a skin, and nothing else.</summary>
    public static void Dress(Figure figure, IReadOnlyList<ItemData> gear)
    {
        for (uint slot = 0; slot < GearSlots; slot++)
            foreach (string socket in _sockets[slot])
                if (socket != "BACKWEAPON")
                    figure.Wear(socket, gear.FirstOrDefault(piece => piece._subType == slot)?._model ?? "");
        figure.Wear("WING", "");
    }

    public void ShowWeaponBack(bool bBack)
    {
        _weaponOnBack = bBack;
        ShowEquip(WeaponSlot);
    }

    public void ShowTorch(bool bShow) => Wear("TORCH", bShow && !_ride ? "torch" : "");

    /// <summary>The id of the wings that the player has chosen to show; 0 for none.</summary>
    public uint GetWingView() => _idWingView;

    public void ShowWing() => ShowWingForce(GetWingView());

    /// <summary>Shows any wings, not only the chosen ones; 0 for none.</summary>
    public void ShowWingForce(uint idView) => Wear("WING", _showSkin ? "" : DataManager.Instance().GetWingData(idView, uStarLevel: 0, uCornLevel: 0)?._prefab ?? "");

    /// <summary>Puts the hero on his chosen ride, or on foot.</summary>
    public void ShowRide(bool show)
    {
        if (!_objModel || !_root)
            return;
        _objModel.MoveUnder(_root);
        _ride?.Destroy();
        _ride = null;
        if (!show || !_dicRide.TryGetValue(_curRideID.data, out var ride))
            return;
        string model = ride._data._prefab[ride.GetCurStep()];
        _ride = new(model, _root);
        _objModel.MoveUnder(_ride.Add(new Figure(GameApplication.Instance.Library.Models, model)).Socket(SeatSocket));
        ShowTorch(false);
    }

    public override void SetBodyColor(Colour color) => SetGuise("status", new() { Tint = color });

    protected void SetGuise(string key, Guise guise)
    {
        if (!_figure)
            return;
        if (guise == new Guise())
            _figure.TakeOff(key);
        else
            _figure.PutOn(key, guise);
    }

    string GetGearModel(int slot) => _equipPackage.GetItemByIdx(slot)?._itemData?._model ?? "";

    void Wear(string socket, string model)
    {
        if (_figure)
            _figure.Wear(socket, model);
    }
}
