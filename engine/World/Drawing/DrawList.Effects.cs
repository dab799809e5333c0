/*
 * Fills the effect brush for one view in drawing order: background gradient, blob shadows, glows,
 * vignette. CollectEffects runs the steps and reads the figures in _batches and the glows in
 * _glows, so both must be filled beforehand.
 */
using System.Numerics;

namespace Gloamhold.Engine;

// Collects everything that is drawn with the pictures of effects, in drawing order.
sealed partial class DrawList
{
    const float EffectReach = 4; // world units around its node in which an effect can be visible
    const float RoundShadowScale = 1.2f;

    readonly List<Glowing> _glows = [];

    public EffectBrush Effects { get; } = new();

    /// <summary>The number of quads at the start that belong to the background.</summary>
    public int BackdropQuads { get; private set; }

    void CollectEffects(WorldView view, bool isWorld, bool roundShadows)
    {
        var air = view.Air;
        Effects.Begin(view.Eye, view.Right, view.Up);
        if (isWorld && air.Backdrop.Top != air.Backdrop.Bottom)
            Cover(view, EffectPicture.White, air.Backdrop.Top, air.Backdrop.Bottom);
        // Read before shadows and glows are added, or they would count as background.
        BackdropQuads = Effects.Quads;
        if (roundShadows)
            PaintRoundShadows(air);
        foreach (var glow in _glows)
        {
            Effects.Strength = view.EffectVisibilityAt(glow.Node);
            if (Effects.Strength > 0)
                glow.Draw(Effects);
        }
        // Strength stays set on the brush, so the last glow's value would otherwise carry over to
        // the vignette.
        Effects.Strength = 1;
        if (isWorld && air.Vignette.A > 0)
            Cover(view, EffectPicture.Vignette, air.Vignette, air.Vignette);
    }

    void Cover(WorldView view, EffectPicture picture, Colour top, Colour bottom)
    {
        // Slope and Near both scale the quad, so it covers the same part of the picture at any
        // near distance.
        var (right, up) = (view.Right * view.Slope.X, view.Up * view.Slope.Y);
        Effects.AddGradient(picture, view.Eye + view.Ahead * view.Near, right * view.Near, up * view.Near, top, bottom);
    }

    void PaintRoundShadows(Atmosphere air)
    {
        // The root brightens dark shades: .25 becomes .5, then byte 127. Channels must lie within
        // 0 to 1 to fit a byte.
        var shade = Vector3.SquareRoot(air.Shadow) * 255;
        var colour = new Colour((byte)shade.X, (byte)shade.Y, (byte)shade.Z, 150);
        foreach (var batch in _batches.Values)
            foreach (var figure in batch.Figures)
            {
                float radius = MathF.Max(figure.Size.X, figure.Size.Z) * figure.Node.World.Scale() * RoundShadowScale;
                // Uses the floor's height, not the node's, so a raised figure still shades the
                // floor.
                var foot = figure.Node.WorldPosition with { Y = air.FloorHeight + .01f };
                Effects.Flat(EffectPicture.Blob, foot, new(radius), turn: 0, colour, covers: true);
            }
    }
}
