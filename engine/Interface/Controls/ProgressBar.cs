namespace Gloamhold.Engine;

/// <summary>A bar that moves smoothly to a new <see cref="Fill"/>.</summary>
public sealed class ProgressBar : Widget
{
    const float GlideTime = .25f;

    float _from, _to = 1, _glideProgress = 1;

    public ProgressBar(string name, Node parent) : base(name, parent) => Skin = "bar";

    /// <summary>The name of the skin for the filled part.</summary>
    public string FillSkin { get; set; } = "bar-hp";

    public override float Fill
    {
        get => _to;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == _to)
                return;
            (_from, _to, _glideProgress) = (VisibleFill, value, Shown ? 0 : 1);
            if (Shown)
                Canvas.StartMotion(this);
        }
    }

    /// <summary>The filled part that is visible right now, 0 to 1.</summary>
    public float VisibleFill => float.Lerp(_from, _to, 1 - (1 - _glideProgress) * (1 - _glideProgress));

    /// <summary>Shows a value at once, without a smooth move.</summary>
    public void Jump(float fill) => (_to, _glideProgress) = (Math.Clamp(fill, 0, 1), 1);

    protected internal override bool OnMotion(float seconds)
    {
        _glideProgress = MathF.Min(1, _glideProgress + seconds / GlideTime);
        return _glideProgress < 1;
    }

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        if (Skin is { } skin)
            DrawSkin(pen, brush, skin, brush.Place);
        if (VisibleFill > 0)
            DrawSkin(pen, brush, FillSkin, brush.Place, VisibleFill);
        if (Text.Length > 0)
            DrawText(pen, brush);
    }
}
