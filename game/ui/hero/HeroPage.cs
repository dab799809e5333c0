namespace Gloamhold;

/// <summary>One of the windows about the hero: he himself, his skills, his bag. A tab leads from one to the other, and back leads out of all.</summary>
public abstract class HeroPage : uiGameWnd
{
    public override void Show()
    {
        if (Hero._bFightingStatus)
        {
            Windows.HintText("1041", bad: true);
            return;
        }
        foreach (var other in Windows.Open.OfType<HeroPage>().Where(page => page != this).ToArray())
            Windows.Hide(other);
        base.Show();
    }
}
