using System.Numerics;

namespace Gloamhold;

/// <summary>Lets sparks fly from a widget, for example when gear is forged.</summary>
static class Sparks
{
    const float MinSize = 10, MaxSize = 24, MinDistance = 90, MaxDistance = 230, LifeSeconds = .45f;

    static readonly Dice _dice = new(3); // not the dice of the rules: these only change the picture

    /// <param name="count">More for a better result.</param>
    public static void Fly(Widget from, int count, params ReadOnlySpan<uint> colours)
    {
        for (int i = 0; i < count; i++)
        {
            var spark = new Widget("spark", from) { Skin = "glow", Glows = true, Size = new(_dice.Between(MinSize, MaxSize)), Tint = Colour.Of(colours[i % colours.Length]) };
            var (sin, cos) = MathF.SinCos(_dice.Between(-.3f, MathF.PI + .3f)); // upwards
            float life = _dice.Between(.6f, 1) * LifeSeconds;
            spark.MoveTo(new Vector3(cos, sin, 0) * _dice.Between(MinDistance, MaxDistance), life).Ease(Ease.OutCubic).Real().JumpIfHidden();
            spark.FadeTo(0, life).Ease(Ease.InQuad).Real().JumpIfHidden().Then(() => spark.Destroy());
        }
    }
}
