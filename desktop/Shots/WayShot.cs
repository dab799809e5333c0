/*
 * Lays out a sample page of the way from fixed data. OnLaidOut walks through _stops once and adds,
 * for each stop, the stones that lead to it, the stop itself and the picture of its tenant; then
 * it fills the rows of prizes and trials. The widget fields must be set before it runs, and it
 * adds new widgets on each call, so it is meant to run once.
 */
using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The way down: five stops a page, the next one green, and who lives at each.</summary>
sealed class WayShot : ILaidOut
{
    /// <summary>
    /// 'p' is a stop already passed, 'n' the next one, 'l' a locked one.
    /// </summary>
    static readonly (string Layers, string Tenant, char Kind)[] _stops =
        [("46–55", "mumblecap", 'p'), ("56–65", "scarfspider", 'p'), ("66–75", "bogprince", 'n'), ("76–85", "snailsquire", 'l'), ("86–95", "mothermorel", 'l')];

    readonly Widget _way = null!, _region = null!, _chest = null!, _prizes = null!, _trials = null!, _energy = null!;

    public void OnLaidOut()
    {
        var texts = _way.Canvas.Texts;
        _energy.Text = "11/12";
        _region.TextId = "1061003";
        _chest.Text = texts.Format("1061009", 80);
        for (int i = 0; i < _stops.Length; i++)
        {
            var (layers, tenant, kind) = _stops[i];
            // Stops alternate between left (-1) and right (1), and y falls by 134 each time: 236,
            // 102, -32, -166, -300.
            int side = i % 2 == 0 ? -1 : 1;
            float y = 236 - i * 134;
            if (i > 0)
                for (int step = 0; step < 4; step++)
                {
                    var stone = _way.Add("stone", "s=" + (kind == 'l' ? "pill-dark" : "pill-gold"));
                    // Four stones cross from the previous stop's side to this one's: for side 1, x
                    // runs -51, -17, 17, 51, while y sinks from 92 to 47 above the stop.
                    stone.Position = new(side * (step - 1.5f) * 34, y + 92 - step * 15, 0);
                    stone.Scale = new(.8f + step * .06f);
                }
            var stop = _way.Add("stop", "s=" + (kind == 'n' ? "green" : kind == 'p' ? "slate" : "carddim"));
            stop.Position = new(side * 134, y, 0);
            // The next stop shows a single number, which lies within its range 66–75; the others
            // show the whole range.
            stop["txt"].Text = texts.Format(kind == 'n' ? "920001" : "920116", kind == 'n' ? "72" : layers);
            stop["pass"].Active = kind == 'p';
            stop["lock"].Active = kind == 'l';
            stop["price"].Active = kind != 'l';
            stop["price/txt"].Text = "1";
            stop["here"].Active = kind == 'n';
            if (kind == 'n')
                stop["txt"].Position += new Vector3(40, 0, 0);
            var face = _way.Add("tenant", "icon=" + tenant);
            // The tenant stands on the side opposite its stop.
            face.Position = new(-side * 196, y + 6, 0);
            if (kind == 'l')
                face["icon"].Tint = Colour.Of(0x0A1420);
        }
        foreach (var (icon, level, count) in new[] { ("ruby5", 3, "3"), ("coin", 1, "24K"), ("r20", 2, "2"), ("hp1", 1, "10") })
        {
            var slot = (Slot)_prizes.Add("slot", "z=62");
            (slot.Level, slot.Picture, slot.Count) = (level, icon, count);
        }
        foreach (var (icon, level) in new[] { ("clock", 3), ("gift", 4) })
        {
            var slot = (Slot)_trials.Add("slot", "z=80");
            (slot.Level, slot.Picture) = (level, icon);
        }
    }
}
