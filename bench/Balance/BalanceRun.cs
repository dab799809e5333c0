using System.Globalization;

namespace Gloamhold.Bench;

/// <summary>Prints how a typical hero fares on some layers, and how far his attributes differ from what the balance expects.</summary>
static class BalanceRun
{
    const int Fights = 200;

    const string Head = """
                 hero, and what he has                    │ what he meets                                │ what a layer is to him
        layer level    attack       health      defence   │ foe      hits  seconds      hurt potions  dies │ minutes  potions  coins/h     xp/h next level
        ──────────────────────────────────────────────────┼──────────────────────────────────────────────┼──────────────────────────────────────────────
        """;

    static readonly int[] _layers = [1, 2, 4, 6, 8, 10, 12, 15, 18, 20, 30, 40, 60, 90, 120, 180, 240, 300, 360, 420, 480, 540, 600];

    public static void Print(int[] layers)
    {
        using var ground = new ProvingGround();
        Console.WriteLine(Head);
        foreach (int layer in layers.Length > 0 ? layers : _layers)
            Print(new(ground, layer, Fights), ground.Model);
    }

    static void Print(LayerTrial trial, BalanceModel model)
    {
        var attr = trial.Hero.GetAttr();
        float attack = (attr.GetVal(eRoleAttr.eRAAttackMinVal) + attr.GetVal(eRoleAttr.eRAAttackMaxVal)) / 2;
        string hero = $"{trial.Layer,5} {trial.Hero.GetLevel(),5} {Beside(attack, "heroAttack")} {Beside(trial.Hero.GetMaxHp(), "heroHealth")} {Beside(attr.GetVal(eRoleAttr.eRADefenseVal), "heroDefence")}";
        string layer = Text($"{trial.Minutes,7:0.0} {trial.Potions,8:0.0} {Short(trial.CoinsAnHour),8} {Short(trial.XpAnHour),8} {(double.IsNaN(trial.MinutesToNextLevel) ? "none" : Text($"{trial.MinutesToNextLevel:0} min")),10}");
        foreach (var foe in trial.Meetings)
        {
            string promise = foe.Foe is "normal" or "boss" ? Text($"({model[foe.Foe + "Seconds", trial.Layer]:0.0})") : "";
            Console.WriteLine(Text($"{hero,-49} │ {foe.Foe,-7} {foe.Hits,5:0.0} {foe.Seconds,5:0.0} {promise,-7} {foe.Hurt,4:0%} {foe.Potions,7:0.0} {foe.Deaths,6:0%} │ {layer}"));
            (hero, layer) = ("", "");
        }

        string Beside(double real, string promised) => Text($"{real,7:0} {real / model[promised, trial.Layer] - 1,4:+0%;-0%;0%}");
    }

    static string Short(double number) => number switch
    {
        < 1e5 => Text($"{number:0}"),
        < 1e8 => Text($"{number / 1e3:0}k"),
        _ => Text($"{number / 1e6:0}M"),
    };

    static string Text(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
