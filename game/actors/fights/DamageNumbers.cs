using System.Globalization;
using System.Numerics;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

/// <summary>Shows damage and healing as numbers over a fighter. Each kind of number has a queue, so that one can be read before the next one appears.</summary>
public sealed class DamageNumbers(IRole owner)
{
    const float QueueInterval = .1f, HeadDistance = .3f;
    const int QueueCount = 10, Places = 5;
    const float PlaceWidth = .45f, PlaceDrop = .5f; // units between neighbouring places for numbers, and how much lower every other place is
    const float HeroOffset = 1.25f; // units: the hero's numbers rise beside him, where they don't hide the foes' faces
    const float CritTilt = 6;
    const float SmallShare = .34f, LargestSeconds = 1; // numbers below this share of the largest one in the last seconds are written smaller
    const int SmallFontSize = 25;

    readonly List<Number> _waiting = [];
    readonly float[] _queueDelays = new float[QueueCount];
    int _place;
    decimal _largest;
    float _largestTimeLeft; // seconds until the largest number is forgotten

    /// <summary>The greatest height above the fighter's feet at which numbers begin.</summary>
    public float MaxHeight { get; set; } = 4.5f;

    public int WaitingCount => _waiting.Count;

    public void Show(long value, uint kind, bool critical, bool missed, bool instantKill)
    {
        Impact.Of(owner)?.ShowHit(value, kind, critical || instantKill, missed);
        var number = new Number(value, kind, critical, missed, instantKill);
        int queue = QueueOf(kind, missed);
        if (_queueDelays[queue] > 0)
            _waiting.Add(number);
        else
        {
            Draw(number);
            _queueDelays[queue] = QueueInterval;
        }
    }

    public void Update(float dt)
    {
        if ((_largestTimeLeft -= dt) <= 0)
            _largest = 0;
        for (int queue = 0; queue < QueueCount; queue++)
            _queueDelays[queue] = Math.Max(0, _queueDelays[queue] - dt);
        for (int i = 0; i < _waiting.Count;)
            if (_queueDelays[QueueOf(_waiting[i].Kind, _waiting[i].Missed)] > 0)
                i++;
            else
            {
                Draw(_waiting[i]);
                _queueDelays[QueueOf(_waiting[i].Kind, _waiting[i].Missed)] = QueueInterval;
                _waiting.RemoveAt(i);
            }
    }

    void Draw(Number number)
    {
        if (GameApplication.Instance.Numbers is not { Gone: false } texts || owner.GetTransform() is not { Gone: false } node || number.Value == 0 && !number.Missed)
            return;
        decimal amount = Math.Abs((decimal)number.Value);
        string value = amount.ToString(CultureInfo.InvariantCulture);
        bool lesser = amount < _largest * (decimal)SmallShare;
        if (amount >= _largest)
            (_largest, _largestTimeLeft) = (amount, LargestSeconds);
        bool heavy = !number.Missed && (number.Critical || number.InstantKill);
        var (text, style) = number.Kind switch
        {
            DamageKind.Physic or DamageKind.SkillOrKill when number.Missed => (Text(1086, "未命中"), "miss"),
            _ when heavy => (PutWordAbove(number.InstantKill ? Text(1172, "秒杀") : Text(1085, "爆击"), value), "crit"),
            DamageKind.Physic => (value, owner is Player ? "hurt" : "dmg"),
            DamageKind.SkillOrKill => (value, "dmg-skill"),
            DamageKind.Absorbed => ($"{Text(1102, "吸收")} {value}", "absorbed"),
            DamageKind.Mana => ($"{number.Value:+0;-0}", "mana"),
            (uint)eRAFireDamage => (value, "dmg-fire"),
            (uint)eRAIceDamage => (value, "dmg-ice"),
            (uint)eRAThunderDamage => (value, "dmg-thunder"),
            (uint)eRAToxicDamage => (value, "dmg-poison"),
            _ when number.Value > 0 => ($"+{value}", "heal"),
            _ => (value, StyleOfStatus()),
        };
        _place = heavy ? 0 : (_place + 2) % Places; // so that no number covers the one before; place 0 is in the middle
        float aside = (_place + Places / 2) % Places - Places / 2, high = Math.Min(owner.GetColliderBoxY() + HeadDistance, MaxHeight);
        float wide = PlaceWidth * Math.Max(1, value.Length / 3f); // long numbers need more room
        var place = owner is Player { _bFightingStatus: true } ? new Vector3(-HeroOffset, high * (.3f + aside * .13f), 0) : new Vector3(aside * wide, high - MathF.Abs(aside) % 2 * PlaceDrop, 0);
        var shown = texts.Show(lesser && !heavy && !number.Missed ? $"<size={SmallFontSize}>{text}</size>" : text, style, node, place);
        if (heavy)
            (shown.Swell, shown.Drift, shown.Life, shown.Angles) = (1.3f, new(0, 60), 1.3f, new(0, 0, CritTilt));
    }

    /// <summary>The style for damage by a status: the colour of fire or poison if the fighter burns or is poisoned.</summary>
    string StyleOfStatus()
    {
        for (int i = 0; owner.GetRoleStatus().GetStatusByIdx(i) is { } status; i++)
            if (status._data._continueFX is ("burning" or "poisoned") and var effect)
                return effect == "burning" ? "dmg-fire" : "dmg-poison";
        return "dmg";
    }

    static string PutWordAbove(string word, string value) => $"<size=30>{word.Trim()}</size>\n{value}";

    static int QueueOf(uint kind, bool missed) => kind switch
    {
        DamageKind.Physic => missed ? 0 : 1,
        (uint)eRAFireDamage => 2,
        (uint)eRAIceDamage => 3,
        (uint)eRAThunderDamage => 4,
        (uint)eRAToxicDamage => 5,
        DamageKind.SkillOrKill => 6,
        DamageKind.Absorbed => 7,
        DamageKind.Mana => 8,
        _ => 9,
    };

    static string Text(uint id, string fallback) => DataManager.Instance().GetGameText(id, fallback);

    readonly record struct Number(long Value, uint Kind, bool Critical, bool Missed, bool InstantKill);
}
