using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Another hero, to be looked at: what he wears, who goes with him, and what he is able to do.</summary>
[Window(eUIGameWndType.eDialogPlayerView)]
public sealed class uiPlayerView : uiGameWnd
{
    const float Height = .7f;

    readonly Widget _title = null!, _level = null!, _power = null!;
    readonly Widget[] _pets = null!;
    readonly CameraPicture _view = null!;
    readonly Slot[] _worn = null!;
    readonly ListView _attributes = null!;

    PvpPlayer? _player;

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Tell(new() { _name = "Tilda Teapot", _playerdata = Hero.PackToJsonData(true) }))];

    /// <summary>Shows somebody as soon as his build is known; for the hero himself there is a window of his own.</summary>
    public static void Open(PlayerInfo player)
    {
        if (RankLines.IsHero(player))
            Windows.Show<uiPlayerInfo>();
        else if (player._playerdata.Length > 0)
            Windows.Of<uiPlayerView>().Tell(player);
        else if (Game.Network is null)
            Unseen();
        else if (RankLines.IsNeighbour(player))
            Game.Network.RequestPlayerInfo(player._idPlayer, false, Windows.Of<uiPlayerView>().Tell, Unseen);
        else
            Game.Network.RequestWorldPlayerInfo(player._idPlayer, player._serverid, false, Windows.Of<uiPlayerView>().Tell, Unseen);
    }

    /// <summary>Shows somebody whose build is known.</summary>
    public void Tell(PlayerInfo player)
    {
        _player = PvpPlayer.Read(player._playerdata);
        if (_player is null)
        {
            Unseen();
            return;
        }
        _player.Dress(_view.Show(Game.Library.Models, _player.GetViewModel(), Height));
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_player is not { } player)
            return;
        _title.Text = player.GetName();
        _level.Text = Records.Text(9940010) + player.GetLevel();
        _power.Text = GameApplication.GetKMBTxt(player.GetFightVaule());
        foreach (var (place, slot) in _worn.Index())
        {
            slot.Show(player.GetEquipPackage().GetItemByIdx(place), player);
            slot.Mark("levlimit", ""); // whether our hero could wear it is no question here
            slot.Mark("better", false);
            slot.Enabled = slot.Clicked is not null;
        }
        foreach (var (i, pet) in _pets.Index())
            pet.Icon = player._listPet.ElementAtOrDefault(i)?._data?._strIcon;
        _attributes.Show(player.GetAttr());
    }

    static void Unseen() => Windows.HintText("@rivalUnseen", bad: true);
}
