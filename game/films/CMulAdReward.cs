using System.Globalization;

namespace Gloamhold;

/// <summary>The bonus that a watched film adds to a reward. The first row counts that suits the hero and that he can still use today.</summary>
/// <param name="times">Returns how often the hero has got this bonus today.</param>
public sealed class CMulAdReward(Func<Player, uint> times)
{
    CCfg[] _cfg = [];

    /// <summary>Reads rows of six numbers: uses a day, lowest and highest level of the hero, lowest and highest layer, and the factor. An invalid row never counts.</summary>
    public void Initialize(string data)
    {
        if (data.Length > 0)
            _cfg = [.. data.Split('|').Select(CCfg.Read)];
    }

    /// <summary>Returns how much a film adds to a reward.</summary>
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
            row.Split(';') is [var times, var leastLevel, var mostLevel, var leastDepth, var mostDepth, var factor, ..]
            && TryRead(times, out uint a) && TryRead(leastLevel, out uint b) && TryRead(mostLevel, out uint c) && TryRead(leastDepth, out uint d) && TryRead(mostDepth, out uint e)
            && float.TryParse(factor, CultureInfo.InvariantCulture, out float f) ? new(a, b, c, d, e, f) : default;

        static bool TryRead(string text, out uint number) => uint.TryParse(text, CultureInfo.InvariantCulture, out number);
    }
}
