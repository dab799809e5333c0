namespace Gloamhold;

/// <summary>The potions and other items at hand on a layer. A click uses one, and a shadow shows how long it still cools down.</summary>
/// <param name="row">The widget that contains the slots.</param>
public sealed class QuickBar(Widget row) : Component
{
    const float LowHealth = .35f, PulseSize = .12f; // a potion that would help now pulses
    const float IgnoreClicksSeconds = .5f; // seconds in which a slot ignores clicks after its item has changed by itself

    readonly uint[] _things = new uint[Player.QuickSlots];
    readonly (uint Thing, double Since)[] _autoFilled = new (uint, double)[Player.QuickSlots]; // items that the game has put there, and since when
    readonly Slot[] _slots = [.. row.Children.OfType<Slot>()];

    /// <summary>True if one of the potions is ready and heals, whatever the hero's health is.</summary>
    public bool CanHeal { get; private set; }

    static Player Hero => GameApplication.Instance.GetPlayer()!;

    /// <summary>Shows what the hero has now. An empty slot stays if items follow it, so that they don't move.</summary>
    public void Refresh()
    {
        Hero.FillQuickBar(_things);
        int last = Array.FindLastIndex(_things, static id => id != 0);
        for (int i = 0; i < _slots.Length; i++)
        {
            var (slot, id) = (_slots[i], _things[i]);
            uint autoFilled = id == Hero._arrShortcutBar[i] ? 0 : id;
            if (autoFilled != _autoFilled[i].Thing)
            {
                _autoFilled[i] = (autoFilled, Scene.Clock.RealNow);
                if (autoFilled != 0)
                    DrawAttention(slot["Icon"]);
            }
            slot.Active = i <= last;
            if (id == 0)
            {
                slot.Empty();
                (slot.Clicked, slot["Icon"].CoolDownLeft, slot.Scale) = (null, -1, new(1));
                continue;
            }
            slot.Show(id, Hero.CountReachable(id));
            double clickableFrom = _autoFilled[i].Since + IgnoreClicksSeconds;
            slot.Clicked = () =>
            {
                if (Scene.Clock.RealNow >= clickableFrom) // an earlier click was meant for the last item
                    Use(id);
            };
        }
    }

    /// <summary>Uses the item in a slot, as a click on it would.</summary>
    public void Use(int place)
    {
        if (_things[place] != 0)
            _slots[place].Click();
    }

    protected override void OnFrame()
    {
        bool fights = GameApplication.Instance.Fight is not null, duels = GameApplication.Instance.Mode == FightMode.Duel;
        bool needsHealth = Hero.GetHp() > 0 && Hero.GetHpRate() < LowHealth, needsMana = fights && Hero.LacksMana;
        CanHeal = false;
        for (int i = 0; i < _slots.Length; i++)
            if (_things[i] != 0 && DataManager.Instance().GetItemData(_things[i]) is { } data)
            {
                float left = Hero.GetItemCoolTime(data), whole = data.GetCoolDownTimeSed();
                _slots[i]["Icon"].CoolDownLeft = left > 0 && whole > 0 ? Math.Min(1, left / whole) : -1;
                _slots[i].Grey = duels || Player.IsUselessInFights(data) && fights;
                bool ready = !duels && left == 0;
                bool heals = ready && data._effectType is eItemEffectType.eItemEffectTypeAddHP or eItemEffectType.eItemEffectTypeAddHPPercent;
                bool givesMana = ready && data._effectType is eItemEffectType.eItemEffectTypeAddMP or eItemEffectType.eItemEffectTypeAddMPPercent;
                CanHeal |= heals;
                _slots[i].Scale = new(heals && needsHealth || givesMana && needsMana ? 1 + PulseSize * MathF.Pow(MathF.Sin((float)(Scene.Clock.RealNow * 3 % MathF.Tau)), 4) : 1);
            }
    }

    static void DrawAttention(Widget thing)
    {
        thing.Scale = new(.7f);
        thing.ScaleTo(1.2f, .5f).Real().Then(() => thing.ScaleTo(1, .2f).Real());
    }

    static void Use(uint id)
    {
        long before = Hero.GetFightVaule();
        if (Hero.UseReachable(id) is { } refusal)
            uiManager.Instance.HintText(refusal, bad: true);
        uiManager.Instance.Of<uiNotify>().ShowFightValueChange(before);
    }
}
