namespace Gloamhold;

/// <summary>The base of the smithy's windows, in which the forge can be heard.</summary>
public abstract class Workroom : uiGameWnd
{
    public override void Show()
    {
        base.Show();
        Game.Sound.Ambience.Play("blacksmithing");
    }

    public override void Hide()
    {
        base.Hide();
        Game.Sound.Ambience.Stop();
        Hero.GetItemPackage().Cleanup(bItempackage: false);
    }
}
