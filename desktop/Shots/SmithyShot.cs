/*
 * Fills the smithy's window with one door card per bench, in the order of the array, once the
 * window is laid out.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The smithy: few doors, so each has room to say what it is good for.</summary>
sealed class SmithyShot : ILaidOut
{
    /// <summary>
    /// Layer 0 means an open bench; a higher number is the layer shown on its lock.
    /// </summary>
    static readonly (string Icon, string Text, string About, int Layer)[] _benches =
        [("strengthen", "920050", "920140", 0), ("jewelset", "920057", "920141", 0), ("recast", "920058", "920143", 0), ("enchant", "920056", "920142", 30), ("alchemy", "920145", "920144", 160)];

    readonly Widget _doors = null!;

    public void OnLaidOut()
    {
        foreach (var (icon, text, about, layer) in _benches)
        {
            // For "enchant" with layer 30 this gives a "carddim" card, a grey icon at .6 alpha,
            // and a lock with "30" instead of the way in.
            var door = _doors.Add("doorcard", "icon=" + icon, "text=" + text, "about=" + about, "s=" + (layer > 0 ? "carddim" : "card"), "nonew=" + (icon == "jewelset" ? "0" : "1"));
            door["icon"].Grey = layer > 0;
            door["icon"].Alpha = layer > 0 ? .6f : 1;
            door["way"].Active = layer == 0;
            door["lock"].Active = layer > 0;
            door["lock/txt"].Text = layer.ToString();
        }
    }
}
