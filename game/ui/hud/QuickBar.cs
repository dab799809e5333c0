namespace Gloamhold;

/// <summary>The potions that he has at hand. A click drinks one; while its kind cools down, a shadow says how long.</summary>
/// <param name="row">It holds the places.</param>
public sealed class QuickBar(Widget row) : Component
{
    const float LowHealth = .35f, Beat = .12f; // a potion that would help now breathes
    const float Seen = .5f; // seconds until he has seen that something else lies there

    readonly uint[] _things = new uint[Player.QuickSlots];
    readonly (uint Thing, double Since)[] _came = new (uint, double)[Player.QuickSlots]; // what lies there by itself
    readonly Slot[] _slots = [.. row.Children.OfType<Slot>()];

    /// <summary>One of them would heal him now, at whatever health.</summary>
    public bool Heals { get; private set; }

    static Player Hero => GameApplication.Instance.GetPlayer()!;

    /// <summary>Shows what he has now. A place with nothing in it stays, so that those behind it don't move.</summary>
    public void Refresh()
    {
        Hero.FillQuickBar(_things);
        int last = Array.FindLastIndex(_things, static id => id != 0);
        for (int i = 0; i < _slots.Length; i++)
        {
            var (slot, id) = (_slots[i], _things[i]);
            uint came = id == Hero._arrShortcutBar[i] ? 0 : id;
            if (came != _came[i].Thing)
            {
                _came[i] = (came, Scene.Clock.RealNow);
                if (came != 0)
                    Greet(slot["Icon"]);
            }
            slot.Active = i <= last;
            if (id == 0)
            {
                slot.Empty();
                (slot.Clicked, slot["Icon"].Cool, slot.Scale) = (null, -1, new(1));
                continue;
            }
            slot.Show(id, Hero.CountInBag(id));
            double seen = _came[i].Since + Seen;
            slot.Clicked = () =>
            {
                if (Scene.Clock.RealNow >= seen) // else he means what lay there before
                    Use(id);
            };
        }
    }

    /// <summary>Uses what lies in a place, as a click on it would.</summary>
    public void Use(int place)
    {
        if (_things[place] != 0)
            _slots[place].Click();
    }

    protected override void OnFrame()
    {
        bool fights = GameApplication.Instance.Fight is not null, duels = GameApplication.Instance.Mode == FightMode.Duel;
        bool ails = Hero.GetHp() > 0 && Hero.GetHpRate() < LowHealth, thirsts = fights && Hero.LacksMana;
        Heals = false;
        for (int i = 0; i < _slots.Length; i++)
            if (_things[i] != 0 && DataManager.Instance().GetItemData(_things[i]) is { } data)
            {
                float left = Hero.GetItemCoolTime(data), whole = data.GetCoolDownTimeSed();
                _slots[i]["Icon"].Cool = left > 0 && whole > 0 ? Math.Min(1, left / whole) : -1;
                _slots[i].Grey = duels || Player.IsForWalks(data) && fights;
                bool ready = !duels && left == 0;
                bool heals = ready && data._effectType is eItemEffectType.eItemEffectTypeAddHP or eItemEffectType.eItemEffectTypeAddHPPercent;
                bool quenches = ready && data._effectType is eItemEffectType.eItemEffectTypeAddMP or eItemEffectType.eItemEffectTypeAddMPPercent;
                Heals |= heals;
                _slots[i].Scale = new(heals && ails || quenches && thirsts ? 1 + Beat * MathF.Pow(MathF.Sin((float)(Scene.Clock.RealNow * 3 % MathF.Tau)), 4) : 1);
            }
    }

    /// <summary>What he hasn't put there himself leaps once, so that he sees it come.</summary>
    static void Greet(Widget thing)
    {
        thing.Scale = new(.7f);
        thing.ScaleTo(1.2f, .5f).Real().Then(() => thing.ScaleTo(1, .2f).Real());
    }

    static void Use(uint id)
    {
        long before = Hero.GetFightVaule();
        if (Hero.UseAtHand(id) is { } refusal)
            uiManager.Instance.HintText(refusal, bad: true);
        uiManager.Instance.Of<uiNotify>().ShowFightValueChange(before);
    }
}
