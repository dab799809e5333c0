/*
 * Runs a LayerTrial for each requested layer, or for a default list when none is given, and prints
 * it as one block of table rows. The trials share one ProvingGround, whose model supplies the
 * expected values. Each row describes one kind of foe; the figures for the hero and the layer
 * stand only in the first.
 */
using System.Globalization;

namespace Gloamhold.Bench;

/// <summary>Prints how a typical hero fares on some layers, and how far his attributes differ from what the balance expects.</summary>
static class BalanceRun
{
    const int Fights = 200;

    const string TableHead = """
                 hero, and what he has                    │ what he meets                                │ what a layer is to him
        layer level    attack       health      defence   │ foe      hits  seconds      hurt potions  dies │ minutes  potions  coins/h     xp/h next level
        ──────────────────────────────────────────────────┼──────────────────────────────────────────────┼──────────────────────────────────────────────
        """;

    static readonly int[] _layers = [1, 2, 4, 6, 8, 10, 12, 15, 18, 20, 30, 40, 60, 90, 120, 180, 240, 300, 360, 420, 480, 540, 600];

    public static void Print(int[] layers)
    {
        using var ground = new ProvingGround();
        Console.WriteLine(TableHead);
        foreach (int layer in layers.Length > 0 ? layers : _layers)
            Print(new(ground, layer, Fights), ground.Model);
    }

    static void Print(LayerTrial trial, BalanceModel model)
    {
        var attr = trial.Hero.GetAttr();
        float attack = (attr.GetVal(eRoleAttr.eRAAttackMinVal) + attr.GetVal(eRoleAttr.eRAAttackMaxVal)) / 2;
        string hero = $"{trial.Layer,5} {trial.Hero.GetLevel(),5} {FormatWithDeviation(attack, "heroAttack")} {FormatWithDeviation(trial.Hero.GetMaxHp(), "heroHealth")} {FormatWithDeviation(attr.GetVal(eRoleAttr.eRADefenseVal), "heroDefence")}";
        string layer = Format($"{trial.Minutes,7:0.0} {trial.Potions,8:0.0} {FormatShort(trial.CoinsAnHour),8} {FormatShort(trial.XpAnHour),8} {(double.IsNaN(trial.MinutesToNextLevel) ? "none" : Format($"{trial.MinutesToNextLevel:0} min")),10}");
        foreach (var foe in trial.ResultsByFoe)
        {
            // Only these two kinds have an expected duration; for a boss the name looked up is
            // bossSeconds.
            string expected = foe.Foe is "normal" or "boss" ? Format($"({model[foe.Foe + "Seconds", trial.Layer]:0.0})") : "";
            // The padding to 49 characters keeps the columns in line once the hero's text has been
            // blanked after the first row.
            Console.WriteLine(Format($"{hero,-49} │ {foe.Foe,-7} {foe.Hits,5:0.0} {foe.Seconds,5:0.0} {expected,-7} {foe.HealthLoss,4:0%} {foe.Potions,7:0.0} {foe.DefeatRate,6:0%} │ {layer}"));
            (hero, layer) = ("", "");
        }

        // An attack of 110 where the model expects 100 gives 110 / 100 - 1, shown as +10%.
        string FormatWithDeviation(double real, string expectedName) => Format($"{real,7:0} {real / model[expectedName, trial.Layer] - 1,4:+0%;-0%;0%}");
    }

    /// <summary>
    /// 250000 is shown as 250k, while 99999 still appears in full.
    /// </summary>
    static string FormatShort(double number) => number switch
    {
        < 1e5 => Format($"{number:0}"),
        < 1e8 => Format($"{number / 1e3:0}k"),
        _ => Format($"{number / 1e6:0}M"),
    };

    /// <summary>
    /// Takes the text before it is formatted, so that decimal points don't depend on the machine's
    /// culture.
    /// </summary>
    static string Format(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
