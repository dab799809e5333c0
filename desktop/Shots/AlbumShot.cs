/*
 * Fills an album screen from the fixed table _cards. OnLaidOut needs the three widget fields to be
 * set already; it shows one model in the large view and gives the grid a callback that dresses the
 * cell for a card index. The card's kind letter decides nearly all of its look.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>An album: one card in the light, all of them below, the missing ones as shadows.</summary>
sealed class AlbumShot(Assets assets) : ILaidOut
{
    static readonly (string Who, char Kind, int Has)[] _cards =
    [
        ("boneguard", 'g', 10), ("wickbat", 'r', 10), ("dewblob", 'g', 10), ("corkgoblin", 'u', 7), ("bonewarden", 'u', 1), ("mumblecap", 'g', 10), ("scarfspider", 'u', 9), ("bogprince", 'r', 10),
        ("snailsquire", 'u', 4), ("mothermorel", 'l', 0), ("shiverling", 'u', 2), ("queuepenguin", 'l', 0), ("skatehare", 'l', 0), ("lardergolem", 'l', 0), ("baronbrr", 'l', 0),
        ("coalpup", 'l', 0), ("pepperimp", 'l', 0), ("pancrab", 'l', 0), ("stovedrake", 'l', 0), ("chefflambe", 'l', 0),
    ];

    readonly CameraPicture _view = null!;
    readonly Toggle[] _kinds = null!;
    readonly ListView _grid = null!;

    public void OnLaidOut()
    {
        _kinds[0].On = true;
        _view.Show(new ModelLibrary(assets), "wickbat", .8f);
        _grid.FillCell = (index, cell) =>
        {
            var (who, kind, has) = _cards[index];
            var slot = (Slot)cell;
            slot.Empty();
            (slot.Level, slot.Picture, slot.Count) = (kind switch { 'g' => 4, 'r' => 1, 'u' => 0, _ => 7 }, who, kind is 'u' ? has + "/10" : "");
            // An 'l' card gets the dim skin and, below, a near-black tint that leaves a
            // silhouette; the others keep the skin they have.
            slot["color"].Skin = kind == 'l' ? "carddim" : slot["color"].Skin;
            slot["Icon"].Tint = kind == 'l' ? Colour.Of(0x080A1C) : Colour.White;
            slot.Mark("equip", kind == 'g');
            slot.Mark("has", kind == 'r');
            // Index 1 is wickbat, the model in the large view, so the two must change together.
            slot.Mark("select", index == 1);
        };
        _grid.Count = _cards.Length;
    }
}
