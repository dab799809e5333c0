namespace Gloamhold;

/// <summary>Shows health in one bar, or in several that lie on each other. Lost health stays bright for a moment.</summary>
public sealed class HealthBar : Component, IWidgetPainter
{
    const float ShrinkDelay = .25f, ShrinkSpeed = 1.6f; // seconds until the lost part shrinks, and bars by which it shrinks in a second

    static readonly string[] _skins = ["bar-hp", "bar-exp", "bar-green", "bar-mp"];

    float _now, _beforeLoss, _shrinkWait; // health now and before the last loss, in bars; seconds until the loss shrinks

    /// <summary>The number of bars that are left, with the one that is being emptied.</summary>
    public int Left => Math.Max(1, (int)MathF.Ceiling(_now - 1e-4f));

    /// <param name="rate">The health that is left, from 0 to 1.</param>
    /// <param name="bars">The number of bars for full health.</param>
    /// <param name="isNewFighter">True if the bar belongs to another fighter now, who has lost nothing yet.</param>
    public void Show(double rate, int bars, bool isNewFighter)
    {
        float now = (float)(rate * Math.Max(1, bars));
        if (isNewFighter || now > _beforeLoss)
            _beforeLoss = now;
        else if (now < _now)
            _shrinkWait = ShrinkDelay;
        _now = now;
    }

    public void Paint(Pen pen, in Brush brush)
    {
        int left = Left;
        pen.Skin("bar", brush.Place, brush.Fade(Colour.White), brush.Scale);
        if (left > 1)
            pen.Skin(_skins[(left - 2) % _skins.Length], brush.Place, brush.Fade(Colour.Of(0x9090A8)), brush.Scale);
        if (_beforeLoss > _now)
            pen.Skin("bar-exp", brush.Place, brush.Fade(Colour.White.Fade(.75f)), brush.Scale, MathF.Min(1, _beforeLoss - left + 1));
        if (_now > 0)
            pen.Skin(_skins[(left - 1) % _skins.Length], brush.Place, brush.Fade(Colour.White), brush.Scale, _now - left + 1);
    }

    protected override void OnFrame()
    {
        if (_beforeLoss > _now && (_shrinkWait -= Scene.Clock.RealDelta) <= 0)
            _beforeLoss = MathF.Max(_now, _beforeLoss - ShrinkSpeed * Scene.Clock.RealDelta);
    }
}
