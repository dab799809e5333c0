using System.Globalization;

namespace Gloamhold;

/// <summary>What a watched video adds to a reward. The first row that suits the hero, and that he may use today, counts.</summary>
/// <param name="times">How often he has had it today.</param>
public sealed class CMulAdReward(Func<Player, uint> times)
{
    CCfg[] _cfg = [];

    /// <summary>
    /// Takes rows of six numbers: times a day, the hero's least and highest level, his least and greatest depth, and the factor.
    /// One that can't be read never counts.
    /// </summary>
    public void Initialize(string data)
    {
        if (data.Length > 0)
            _cfg = [.. data.Split('|').Select(CCfg.Read)];
    }

    /// <summary>So much more of a reward; 0 for nothing.</summary>
    public int GetData(int val)
    {
        if (val <= 0 || GameApplication.Instance.GetPlayer() is not { } hero)
            return 0;
        return _cfg.Where(row => row.Suits(hero) && times(hero) < row.Times).Select(row => (int)Math.Clamp(row.Factor * val, 0, int.MaxValue))
            .FirstOrDefault(static more => more > 0);
    }

    readonly record struct CCfg(uint Times, uint LeastLevel, uint MostLevel, uint LeastDepth, uint MostDepth, float Factor)
    {
        public bool Suits(Player hero) => LeastLevel <= hero.GetLevel() && hero.GetLevel() <= MostLevel && LeastDepth <= hero.GetMaxMapLev() && hero.GetMaxMapLev() <= MostDepth;

        public static CCfg Read(string row) =>
            row.Split(';') is [var times, var least, var most, var high, var deep, var factor, ..]
            && Is(times, out uint a) && Is(least, out uint b) && Is(most, out uint c) && Is(high, out uint d) && Is(deep, out uint e)
            && float.TryParse(factor, CultureInfo.InvariantCulture, out float f) ? new(a, b, c, d, e, f) : default;

        static bool Is(string text, out uint number) => uint.TryParse(text, CultureInfo.InvariantCulture, out number);
    }
}
