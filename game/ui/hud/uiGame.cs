using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What surrounds the hero on a layer and in a fight: how he is, what he can cast and drink, where he is, and whom he hits. A tap on the ground sends him there.</summary>
[Window(eUIGameWndType.eUIGameType)]
public sealed class uiGame : uiGameWnd
{
    const float HeldSeconds = .15f; // a finger that stays down leads him so often
    const int Potions = 5;

    readonly Widget _ground = null!, _numbers = null!, _map = null!, _level = null!, _name = null!, _layer = null!, _foe = null!, _foeName = null!, _flee = null!, _home = null!, _bag = null!, _mapPart = null!;
    readonly ProgressBar _hp = null!, _mp = null!, _exp = null!, _foeHp = null!;
    readonly Widget _energy = null!, _gold = null!, _gems = null!;
    readonly ListView _states = null!, _skills = null!, _quick = null!;

    readonly List<Item> _potions = [];
    (long, long, int, int, IRole?, long) _health;
    (Fight?, long, long, long, long, int, uint) _gains;
    float _held;
    bool _leads;

    public override bool IsDialog => false;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", static () => Game.EnterGame(1))];

    public override void Refresh()
    {
        _level.Text = Hero.GetLevel().ToString();
        _name.Text = Hero.GetName();
        _layer.Text = Game.Texts.Format("1110", Game.GetGameMap()?.Layer ?? Hero.GetMaxMapLev());
        _energy.Text = $"{Hero.GetEnergy()}/{Hero.GetEnergyMax()}";
        _gold.Text = GameApplication.GetKMBTxt(Hero.GetMoney());
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _states.Count = Math.Min(8, Hero.GetRoleStatus().GetStatusAmount());
        _skills.Count = (int)Hero.GetPlayerSkill().GetActiveSkillAmount();
        _potions.Clear();
        _potions.AddRange(Hero.GetItemPackage().Items.Take((int)Hero.GetPackageSize()).Where(static item => item._itemData?._effectType is >= eItemEffectType.eItemEffectTypeAddHP and <= eItemEffectType.eItemEffectTypeAddMPPercent)
            .DistinctBy(static item => item._idData).Take(Potions));
        _quick.Count = _potions.Count;
        ShowHealth();
    }

    protected override void OnLaidOut()
    {
        Game.Numbers = _numbers.Add(new FloatingTexts());
        _map.Add(new MiniMap());
        Root.Add(new QuickKeys(_skills, _quick));
        _ground.Pressed = _ =>
        {
            _leads = true;
            Lead();
        };
        _ground.Released = _ => _leads = false;
        _states.FillCell = static (index, cell) => cell["icon"].Icon = Hero.GetRoleStatus().GetStatusByIdx(index)?._data._icon;
        _skills.FillCell = (index, cell) =>
        {
            var skill = Hero.GetPlayerSkill().GetActiveSkillByIdx((uint)index)!;
            cell["icon"].Icon = skill._data._icon;
            cell.Clicked = () => Cast(skill);
        };
        _quick.FillCell = (index, cell) =>
        {
            var slot = (Slot)cell;
            slot.Show(_potions[index]);
            uint id = _potions[index]._idData;
            slot.Clicked = () => Hero.GetItemPackage().UseItem(Hero, id);
        };
    }

    protected override void OnFrame()
    {
        if (Game.Run is not { } run)
            return;
        Walk(run);
        var gains = (run.Fight, Hero.GetExp(), Hero.GetMoney(), Hero.GetGem(), Hero.GetEnergy(), Hero.GetRoleStatus().GetStatusAmount(), Hero.GetPlayerSkill().GetActiveSkillAmount());
        if (gains != _gains)
        {
            _gains = gains;
            Windows.Changed(); // other windows and the dots on their doors tell of it too
        }
        var target = Hero.GetAttackTarget();
        var health = (Hero.GetHp(), Hero.GetMaxHp(), Hero.GetMp(), Hero.GetMaxMp(), target, target?.GetHp() ?? 0);
        if (health != _health)
        {
            _health = health;
            ShowHealth();
        }
        foreach (var (index, cell) in _skills.Visible)
            if (Hero.GetPlayerSkill().GetActiveSkillByIdx((uint)index) is { } skill) // one may have been lent for the fight alone
                ShowCoolDown(cell, skill);
    }

    /// <summary>A finger that stays down, the stick and the keys lead him, unless a window or a question lies over the layer.</summary>
    void Walk(Expedition run)
    {
        var stick = Game.Input.Stick;
        bool steers = stick.Length() > .5f;
        if (!_leads && !steers)
            return;
        if (Windows.HasDialog())
            _leads = false;
        else if (steers)
            run.Steer(stick);
        else if ((_held += Scene.Clock.RealDelta) > HeldSeconds)
            Lead();
    }

    static void ShowCoolDown(Widget cell, Skill skill)
    {
        float left = skill._fCoolLeaveTimeSec;
        cell["cool"].Cool = left > 0 ? skill.GetCoolTimePercent() : -1;
        cell["sec"].Text = left > 0 ? Seconds(left) : "";
        cell.Grey = !skill.CanCast() && left == 0;

        static string Seconds(float left) => ((int)MathF.Ceiling(left)).ToString();
    }

    static void Cast(Skill skill)
    {
        if (Hero._bFightingStatus && Hero.GetAttackTarget() is { } target && skill.CanCast() && !Hero.CannotFightingStatus())
            Hero.GetPlayerSkill().UseSkill(skill._id, target);
    }

    void Lead()
    {
        _held = 0;
        if (Game.Run is { Fight: null, View: { } view } run && view.At(Game.Canvas.Pointer) is var (x, y) && run.Go(x, y))
            view.Mark(x, y);
    }

    void ShowHealth()
    {
        Show(_hp, Hero.GetHp(), Hero.GetMaxHp());
        Show(_mp, Hero.GetMp(), Hero.GetMaxMp());
        _exp.Fill = Hero.GetExpRate();
        bool fights = Game.Run?.Fight is not null;
        var target = Hero.GetAttackTarget();
        (_foe.Active, _flee.Active, _home.Active, _bag.Active, _mapPart.Active) = (fights && target is not null, fights, !fights, !fights, !fights);
        if (target is null)
            return;
        _foeName.Text = target.GetName();
        Show(_foeHp, target.GetHp(), target.GetMaxHp());

        static void Show(ProgressBar bar, long now, long most)
        {
            bar.Fill = (float)now / Math.Max(1, most);
            bar.Text = $"{GameApplication.GetKMBTxt(now)} / {GameApplication.GetKMBTxt(most)}";
        }
    }

    void OnClickFlee() => Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRunwayConfirm, static () => Game.Run?.Fight?.Flee());

    void OnClickHome() => Windows.Show<uiLevelComplete>();
}
