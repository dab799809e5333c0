using static Gloamhold.eBlockFuncType;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

/// <summary>Shows the foe whom the hero fights: name, level, element and health. Bosses have a panel of their own, with a face and several bars.</summary>
/// <param name="root">The widget that contains the named parts.</param>
public sealed class FoePanel(Widget root)
{
    static readonly (eRoleAttr Element, string Icon)[] _elements = [(eRAFireDamage, "e-fire"), (eRAIceDamage, "e-ice"), (eRAThunderDamage, "e-bolt"), (eRAToxicDamage, "e-poison")];

    readonly Widget _name = root["name"], _level = root["level"], _element = root["element"], _health = root["health"], _count = root["count"];
    readonly Widget? _face = root.Find("face") as Widget;
    readonly HealthBar _bar = root["health"].Add(new HealthBar());
    readonly Button[] _tricks = [.. root.Find("tricks")?.Children.OfType<Button>() ?? []];
    IRole? _foe;
    string _shownName = "";
    (long, long) _hp;
    int _shownBars, _seconds;
    bool _isDummy;

    public Action<AICtrlData>? TrickClicked { get; set; }

    /// <summary>Returns the text for a kind of foe, such as elite or boss, and the skin behind it.</summary>
    public static (string Text, string Pill) KindOf(eBlockFuncType block) => block switch
    {
        eBFTypeMonsterElite => ("1091", "pill-blue"),
        eBFTypeMonsterRare => ("1092", "pill-gold"),
        eBFTypeMonsterBoss => ("1093", "pill-red"),
        eBFTypeMonsterKey => ("1094", "pill-green"),
        eBFTypeMonsterDoor => ("1095", "pill-red"),
        _ => ("1090", "pill-dark"),
    };

    /// <summary>Returns the icon of the strongest element in a foe's attacks; null if he has none.</summary>
    public static string? ElementOf(IRole foe)
    {
        var (icon, most) = ((string?)null, 0f);
        foreach (var (element, picture) in _elements)
            if (foe.GetAttr().GetVal(element) is var value && value > most)
                (icon, most) = (picture, value);
        return icon;
    }

    public void Show(IRole foe)
    {
        bool isNewFoe = foe != _foe;
        if (isNewFoe || foe.GetName() != _shownName) // some foes turn into another one
        {
            (_foe, _shownName) = (foe, foe.GetName());
            _name.Text = _shownName;
            _level.Text = Phrases.Level(foe.GetLevel());
            (_element.Icon, _element.Active) = (ElementOf(foe), ElementOf(foe) is not null);
            _face?.Icon = foe.GetFaceUrl();
            _isDummy = foe is Monster { _data._id: var id } && id == DataManager.Instance().GetGameConfig()._uPVEWoodenID;
            ShowTricks((foe as Monster)?.Tricks ?? []);
        }
        int seconds = _isDummy && GameApplication.Instance.Fight is Duel duel ? (int)MathF.Ceiling(duel.SecondsPassed) : 0;
        if (!isNewFoe && _hp == (foe.GetHp(), foe.GetMaxHp()) && _seconds == seconds)
            return;
        (_hp, _seconds) = ((foe.GetHp(), foe.GetMaxHp()), seconds);
        int bars = _face is not null && foe is Monster monster ? monster._data._nHpBarCount : 1;
        _bar.Show(foe.GetHpRate(), bars, isNewFoe);
        _health.Text = _isDummy
            ? DamageTaken.Of(foe).PerSecondText(seconds) // a training dummy shows its damage: its health doesn't matter
            : $"{GameApplication.GetWholeTxt(_hp.Item1)} / {GameApplication.GetWholeTxt(_hp.Item2)}";
        if (_shownBars != _bar.Left || isNewFoe)
            _count.Text = (_shownBars = _bar.Left) > 1 ? $"×{_shownBars}" : "";
    }

    void ShowTricks(IReadOnlyList<AICtrl> known)
    {
        foreach (var (i, button) in _tricks.Index())
        {
            var trick = known.ElementAtOrDefault(i)?.Data;
            (button.Active, button["icon"].Icon) = (trick is not null, trick?._icon);
            button.Clicked = () => TrickClicked?.Invoke(trick!);
        }
    }
}
