namespace Gloamhold;

/// <summary>One of the windows about the hero: he himself, his skills, his bag. A tab leads from one to the other, and back leads out of all.</summary>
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

    /// <summary>What it takes to cast a skill: mana, and how long it rests afterwards.</summary>
    /// <param name="known">The skill, if he has learned it.</param>
    protected static void ShowCost(Widget card, SkillData skill, Skill? known)
    {
        card["mana"].Text = skill._bUnactiveSkill ? "" : $"<icon=a-mp> {GameApplication.GetKMBTxt(skill.GetConsumeMP((int)Hero.GetLevel()))}";
        card["rest"].Text = skill._bUnactiveSkill ? "" : $"<icon=clock> {known?.GetCoolTime() ?? skill._fCoolTimeSecond:0}{Records.Text(1191054)}";
    }

    /// <summary>Learns a skill or talent, and shows what it is worth. False if he can't.</summary>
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
