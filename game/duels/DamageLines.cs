namespace Gloamhold;

/// <summary>Shows the damage of each kind, in widgets made of the template "damage".</summary>
static class DamageLines
{
    public static void Show(Widget[] lines, DamageTaken taken)
    {
        foreach (var (line, damage) in lines.Zip(taken.Kinds))
        {
            line["txt"].Text = GameApplication.GetWholeTxt(damage);
            line.Get<ProgressBar>("bar").Fill = damage / MathF.Max(1, taken.Sum);
        }
    }
}
