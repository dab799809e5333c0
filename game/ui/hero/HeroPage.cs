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
        base.Show();
    }

    /// <summary>Learns a skill or talent, and shows what it is worth.</summary>
    protected static void Learn(uint family)
    {
        long before = Hero.GetFightVaule();
        if (!Hero.Learn(family))
            return;
        Game.Sound.Interface.Play("uiLearnSkill");
        Windows.Of<uiNotify>().ShowFightValueChange(before);
    }
}
