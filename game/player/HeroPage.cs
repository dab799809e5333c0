namespace Gloamhold;

/// <summary>The base of the windows about the hero: attributes, skills, talents and bag. None of them opens during a fight.</summary>
public abstract class HeroPage : uiGameWnd
{
    public override void Show()
    {
        if (Game.Fight is not null)
        {
            Windows.HintText("1041", bad: true);
            return;
        }
        base.Show();
    }

    /// <summary>Shows the mana cost and the cooldown of a skill on its card.</summary>
    /// <param name="known">The skill as the hero has learned it; null if he hasn't.</param>
    protected static void ShowCost(Widget card, SkillData skill, Skill? known)
    {
        card["mana"].Text = skill._bUnactiveSkill ? "" : $"<icon=a-mp> {GameApplication.GetKMBTxt(skill.GetConsumeMP((int)Hero.GetLevel()))}";
        card["rest"].Text = skill._bUnactiveSkill ? "" : $"<icon=clock> {known?.GetCoolTime() ?? skill._fCoolTimeSecond:0}{Records.Text(1191054)}";
    }

    /// <summary>Learns a skill or talent and shows the gain in power. Returns false if the hero can't learn it.</summary>
    protected static bool Learn(uint family)
    {
        long before = Hero.GetFightVaule();
        if (!Hero.Learn(family))
            return false;
        Game.Sound.Interface.Play("uiLearnSkill");
        Windows.Of<uiNotify>().ShowFightValueChange(before);
        return true;
    }
}
