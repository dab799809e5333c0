namespace Gloamhold;

/// <summary>Lets the player choose a town for a new hero. Heroes of the same town meet there.</summary>
public sealed class uiTowns : uiGameWnd
{
    readonly ListView _towns = null!;

    uint[] _townNumbers = [];
    Action<uint> _chosen = static _ => { };

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            (Data._dicServerList[1], Data._dicServerList[2]) = ("Gloamhold;暮霭堡;暮靄堡;Глоумхолд", "Duskwater;暮水镇;暮水鎮;Сумеречье");
            (Data._dicServerList[3], Data._dicServerList[4]) = ("Lampwick;灯芯镇;燈芯鎮;Фитильск", "Coldspoon;冷勺镇;冷勺鎮;Холодноложье");
            Data._dicTownHeroes[2] = $"{SamplePlayers.NameOf(0)}, {SamplePlayers.NameOf(1)}";
            Ask(static _ => { });
        }),
    ];

    /// <param name="chosen">Called with the number of the town.</param>
    public void Ask(Action<uint> chosen)
    {
        _chosen = chosen;
        Game.Network?.RequestWorldServerData(); // the known list of heroes may be out of date
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _townNumbers = [.. Data._dicServerList.Keys.Order().DefaultIfEmpty(1u)];
        _towns.Count = _townNumbers.Length;
    }

    protected override void OnLaidOut() => _towns.FillCell = (index, cell) =>
    {
        uint town = _townNumbers[index];
        cell["name"].Say(Data.GetTownName(town) is { Length: > 0 } name ? name : "@ranksTown");
        cell["heroes"].Text = Data._dicTownHeroes.GetValueOrDefault(town) is { Length: > 0 } heroes ? Game.Texts.Format("@townHeroes", Markup.Escape(heroes)) : Game.Texts["@townNobody"];
        ((Button)cell).Clicked = () =>
        {
            Close();
            _chosen(town);
        };
    };
}
