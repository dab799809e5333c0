/*
 * Fills the three groups of a signpost with doors. OnLaidOut calls Door once for each window, and
 * Door adds the widget, then dresses it as locked if a layer is given. The group fields must be
 * set beforehand.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The signpost: every window that has no house, by what it is good for; the closed ones say when they open.</summary>
sealed class DoorsShot : ILaidOut
{
    readonly Widget _grow = null!, _earn = null!, _compete = null!;

    public void OnLaidOut()
    {
        Door(_grow, "pets", "920034", news: true);
        Door(_grow, "cards", "920035");
        Door(_grow, "wheel", "920019", news: true);
        Door(_grow, "artifacts", "920036", 100);
        Door(_earn, "achievements", "920037", news: true);
        Door(_earn, "pass", "920038");
        Door(_earn, "events", "920012");
        Door(_earn, "mail", "920011");
        Door(_earn, "vipstore", "920039");
        Door(_earn, "gift", "920013");
        Door(_earn, "ticket", "920042");
        Door(_earn, "info", "920043");
        Door(_compete, "ranks", "920040");
        Door(_compete, "language", "920045");
        Door(_compete, "worldboss", "920017");
        Door(_compete, "minewar", "920041", 150);
    }

    static void Door(Widget group, string icon, string text, int layer = 0, bool news = false)
    {
        // The "nonew" value is reversed: "0" when there is news.
        var door = group.Add("door", "icon=" + icon, "text=" + text, "nonew=" + (news ? "0" : "1"), "s=" + (layer > 0 ? "carddim" : "card"));
        // Layer 0 means an open door. With 100, as for artifacts, the icon turns grey and faint
        // and the lock shows 100.
        if (layer == 0)
            return;
        door["icon"].Grey = true;
        door["icon"].Alpha = .6f;
        door["lock"].Active = true;
        door["lock/txt"].Text = layer.ToString();
    }
}
