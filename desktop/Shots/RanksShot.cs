/*
 * Fills a laid-out ranking with made-up heroes. OnLaidOut needs its three widgets set beforehand;
 * it builds the podium from the first three entries, gives the list a callback for its cells, and
 * fills the player's own line. List and own line share Show, so both need the same named children.
 */
using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>A ranking: three on the podium, the others below, oneself always in sight.</summary>
sealed class RanksShot(Assets assets) : ILaidOut
{
    /// <summary>
    /// Sorted by falling power, because the index decides the place.
    /// </summary>
    static readonly (string Name, string Face, string Power)[] _heroes =
    [
        ("Marigold", "skin8", "9.84M"), ("Old Tom", "skin3", "9.21M"), ("Pepper", "skin4", "8.77M"), ("Sir Wobble", "skin2", "7.90M"), ("Nettle", "skin6", "7.42M"), ("Biscuit", "skin4", "7.03M"),
        ("Juniper", "skin5", "6.88M"), ("Captain Oats", "skin8", "6.51M"), ("Lumen", "skin1", "6.20M"), ("Hazel", "skin9", "5.97M"), ("Bram", "skin7", "5.66M"),
    ];

    readonly Widget _podium = null!, _me = null!;
    readonly ListView _lines = null!;

    public void OnLaidOut()
    {
        var models = new ModelLibrary(assets);
        foreach (int place in new[] { 1, 2, 0 })
        {
            var stand = _podium.Add("podium", "text=" + _heroes[place].Name, "val=" + _heroes[place].Power, "s=" + (place == 0 ? "pill-gold" : "pill-dark"));
            stand["place"].Text = (place + 1).ToString();
            // First place stays in the middle and is shifted by 26 in y; second and third go 212
            // to either side.
            stand.Position += new Vector3(place == 0 ? 0 : place == 1 ? -212 : 212, place == 0 ? 26 : 0, 0);
            ((CameraPicture)stand["view"]).Show(models, _heroes[place].Face, .86f);
        }
        // The list starts at place 4. Index 8 is place 12 and wraps to entry 0, so the few heroes
        // fill all 97 lines, down to place 100.
        _lines.FillCell = (index, cell) => Show(cell, (index + 4).ToString(), _heroes[(index + 3) % _heroes.Length]);
        _lines.Count = 97;
        Show(_me, "38", (_me.Canvas.Texts.Format("920095"), "hero", "184K"));
    }

    static void Show(Widget line, string place, (string Name, string Face, string Power) hero)
    {
        line["place"].Text = place;
        line["name"].Text = hero.Name;
        line["face"].Icon = hero.Face;
        line["val"].Text = hero.Power;
    }
}
