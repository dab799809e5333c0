/*
 * SetActor stores a showcase, counts it as seen and opens the window; Refresh then draws the model
 * and the four texts from _shown. The button for a closer look closes this window and leads to the
 * pets, rides or skins, depending on the kind.
 */
namespace Gloamhold;

/// <summary>Presents a pet, ride or skin that the hero could have: its looks, its advantage and where to get it.</summary>
[Window(eUIGameWndType.eDialogNewActor)]
public sealed class uiNewActor : uiGameWnd
{
    readonly Widget _stage = null!, _txtDesc = null!, _txtBottom1 = null!, _txtBottom2 = null!;

    Showcase? _shown;

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("pet", static () => ShowSample("219000106", ActorKind.Pet, 1060000)),
        ("ride", static () => ShowSample("Clawfoot Tub;浴缸;浴缸;Ванна на лапах", ActorKind.Ride, 6)),
        ("skin", static () => ShowSample("218000006", ActorKind.Skin, 6)),
    ];

    public void SetActor(Showcase show)
    {
        _shown = show;
        // Counts the showing when it opens, however soon the player closes it. DidSee also saves,
        // and keeps NextShowcase from returning this id again before the next start.
        Hero.DidSee(show);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_shown is null)
            return;
        // Showcase.Read rejects a showcase without a known model, hence the "!".
        _stage.ShowModel(_shown.Text(0), _shown.Model!, attacks: true);
        (_txtDesc.Text, _txtBottom1.Text, _txtBottom2.Text) = (_shown.Text(1), _shown.Text(2), _shown.Text(3));
    }

    protected override void OnLaidOut() => _stage.PrepareStage();

    /// <summary>
    /// The order of the texts matters, because Refresh reads them by index: name, description,
    /// advantage, source.
    /// </summary>
    static void ShowSample(string name, ActorKind kind, uint actor) =>
        Windows.Of<uiNewActor>().SetActor(new(Id: 1, Layer: 0, Times: 1, [name, "219001106", $"{Data.GetRightData(64006)?._descID}", "@forShards"], kind, actor));

    void OnClickView()
    {
        Close();
        switch (_shown!.Kind)
        {
            case ActorKind.Pet:
                Windows.Of<uiPet>().ShowPet(_shown.Actor);
                break;
            case ActorKind.Ride:
                Windows.Of<uiPet>().ScorllToShowRide(_shown.Actor);
                break;
            // Only skins get here: for kinds other than these three, Model is null and
            // Showcase.Read returns nothing.
            default:
                Windows.Of<uiPlayerSkin>().SetSelectSkin(_shown.Actor);
                break;
        }
    }
}
