namespace Gloamhold;

/// <summary>A room of the smith's house: one hears the forge there.</summary>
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
        Hero.GetItemPackage().Cleanup(false);
    }
}
