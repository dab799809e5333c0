/*
 * Shows the skins in a list, the hero dressed in the selected one, and the ways to wear, collect
 * or buy it. The selection is the id in _idSkinSelect; Selected turns it into data for the
 * picture, the list and the button handlers. Refresh stores the skins in _all before it sets the
 * list's count, because the cells look up their skin there by index. Other windows come in through
 * SetSelectSkin, while a click on a cell just changes the id.
 */
namespace Gloamhold;

/// <summary>The wardrobe: how the hero looks in each skin, which advantages it gives, and how he gets it.</summary>
[Window(eUIGameWndType.eDialogSkin)]
public sealed class uiPlayerSkin : uiGameWnd
{
    const uint FirstSecretSkin = 10000; // from this id on, skins are hidden until the hero has them

    readonly Widget _txtSkinName = null!, _txtSkinDesc = null!, _needs = null!, _toShop = null!, _forGood = null!;
    readonly Button _btnEquip = null!, _btnUnEquip = null!, _btnUnlock = null!, _btnBuy = null!;
    readonly ListView _skins = null!, _rights = null!;
    readonly CameraPicture _view = null!;

    SkinData[] _all = [];
    Dancing? _dancing;
    uint _idSkinSelect; // 0 for the one that the hero wears

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => SetSelectSkin(0)),
        ("owned", () => SetSelectSkin(Hero._arrSkin[0])),
        ("deeper", () => ShowSample(SkinSource.Layer, 20)),
        ("waiting", () => ShowSample(SkinSource.Layer, 600)),
        ("sold", () => ShowSample(SkinSource.GiftBox, 20)),
        ("summoned", () => ShowSample(SkinSource.SummonShop, 20)),
        ("told", () => ShowSample(SkinSource.DescribedByText, 20)),
        ("secret", () =>
        {
            // The hero must get the skin first: Refresh leaves out secret skins that he doesn't
            // have, so it couldn't be found in the list.
            Hero.OnGetSkin(FirstSecretSkin + 1);
            SetSelectSkin(FirstSecretSkin + 1);
        }),
    ];

    /// <summary>
    /// Falls back to the worn skin if no data is found for the selected id.
    /// </summary>
    SkinData Selected => Data.GetSkinData(_idSkinSelect) ?? Data.GetSkinData(Math.Max(Hero._curSkin.data, IPlayer.PlainSkin))!; // 0 stands for the plain skin

    /// <summary>Opens the wardrobe with a skin selected.</summary>
    public void SetSelectSkin(uint id)
    {
        _idSkinSelect = id;
        Windows.Show(this);
        // Comes last because the position is looked up in _all, which Refresh fills.
        _skins.ScrollTo(Array.IndexOf(_all, Selected));
    }

    public override void Hide()
    {
        base.Hide();
        // Forgets the selection, so that it follows the worn skin again.
        _idSkinSelect = 0;
    }

    public override void Refresh()
    {
        // False sorts before true, so the hero's own skins come first. The sort is stable and
        // keeps the order of the table within both groups.
        _all = [.. Data._dicSkinData.Values.Where(static skin => skin.id < FirstSecretSkin || Hero.HaveGetSkin(skin.id)).OrderBy(static skin => !Hero.HaveGetSkin(skin.id))];
        _skins.Count = _all.Length;
        var skin = Selected;
        // The plain skin takes its model from PlainModel and not from its own data.
        Hero.Dress(_view.Stand(skin.id == IPlayer.PlainSkin ? IPlayer.PlainModel : skin._prefab));
        (_txtSkinName.Text, _txtSkinDesc.Text) = (skin.GetName(), skin.GetDesc());
        _rights.ShowPerks(skin._right);
        // Depends on the number of rows that ShowPerks has just put into _rights, so the two lines
        // can't be swapped.
        _forGood.TextId = _rights.Count > 0 ? "@forGood" : "@nothingForGood";
        ShowWays(skin);
    }

    protected override void OnLaidOut()
    {
        _dancing = _view.Add(new Dancing(_view));
        // Reads _all when a cell is filled, and so finds the array of the latest Refresh.
        _skins.FillCell = (index, cell) => FillSlot((Slot)cell, _all[index]);
    }

    /// <summary>Shows a skin from this source that the hero doesn't have, as if he had reached this layer.</summary>
    void ShowSample(SkinSource way, uint layer)
    {
        Hero._uMaxMapLevel.data = layer;
        // First throws if the hero has every skin from this source, so a sample needs at least one
        // that he lacks.
        SetSelectSkin(Data._dicSkinData.Values.First(skin => skin._from.Way == way && !Hero.HaveGetSkin(skin.id)).id);
    }

    void FillSlot(Slot slot, SkinData skin)
    {
        slot.Empty();
        // A skin that he can take at once looks bright and has no lock, although he doesn't own it
        // yet.
        bool owned = Hero.HaveGetSkin(skin.id), waits = Hero.CanTakeSkin(skin);
        (slot.Picture, slot.Level) = (skin._icon, owned ? 0 : slot.Level);
        slot["Icon"].Alpha = owned || waits ? 1 : .45f;
        slot.Mark("lock", !owned && !waits);
        slot.Mark("has", waits);
        slot.Mark("equip", IsWorn(skin));
        slot.Mark("select", skin == Selected);
        slot.Clicked = () => _idSkinSelect = skin.id;
    }

    /// <summary>Shows the buttons for a skin: wear, take off, collect or buy, or else how to get it.</summary>
    void ShowWays(SkinData skin)
    {
        // The button for taking off stays hidden for the plain skin, even while it is worn.
        bool owned = Hero.HaveGetSkin(skin.id), worn = IsWorn(skin);
        (_btnEquip.Active, _btnUnEquip.Active) = (owned && !worn, worn && skin.id != IPlayer.PlainSkin);
        _btnUnlock.Active = Hero.CanTakeSkin(skin);
        // Stays null for an owned skin, for another source, or if the box isn't found. In the last
        // case the requirement shows instead of the buy button.
        var box = owned || skin._from.Way != SkinSource.GiftBox ? null : Data.GetGiftBox(skin._from.Value);
        _btnBuy.Active = box is not null;
        _toShop.Active = !owned && skin._from.Way == SkinSource.SummonShop;
        // A skin from the summon shop can show this text and the way to the shop together.
        _needs.Active = !owned && !_btnUnlock.Active && box is null;
        _needs["txt"].Text = _btnUnlock["txt"].Text = Need(skin);
    }

    /// <summary>
    /// A current skin of 0 is raised to the id of the plain skin, so the plain one counts as worn
    /// then.
    /// </summary>
    static bool IsWorn(SkinData skin) => skin.id == Math.Max(Hero._curSkin.data, IPlayer.PlainSkin);

    /// <summary>
    /// Skins from a gift box have no arm and get an empty text, because they have the buy button.
    /// </summary>
    static string Need(SkinData skin) => skin._from switch
    {
        (SkinSource.Layer, var layer) => Game.Texts.Format("1281", layer),
        (SkinSource.Vip, var level) => Game.Texts.Format("80070", level),
        (SkinSource.SummonShop, _) => Records.Text(40090016),
        (SkinSource.DescribedByText, var text) => Records.Text(text),
        _ => "",
    };

    void OnClickEquip() => Wear(Selected);

    void OnClickUnEquip()
    {
        // With an id of 0, Selected would follow the worn skin and jump to the plain one after the
        // change.
        _idSkinSelect = Selected.id; // keeps the skin selected
        Wear(null);
    }

    /// <summary>
    /// Null takes the current skin off. Without a title scene, only the hero himself changes.
    /// </summary>
    void Wear(SkinData? skin)
    {
        Hero.PutOn(skin);
        Game.Title?.Town.Welcome(Hero);
    }

    void OnClickUnLock()
    {
        if (!Hero.TakeSkin(Selected))
            return;
        Game.Sound.Interface.Play("uigetreward");
        Windows.HintText("40090005");
        // OnLaidOut has set the field by the time a button can be clicked.
        _dancing!.Dance();
    }

    void OnClickBuy() => Windows.Of<uiOffsale>().ShowGiftBox(Selected._from.Value);

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("@skins", "40000041");
}
