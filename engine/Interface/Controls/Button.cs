using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A button that shrinks while it is pressed, and is clicked when it is released.</summary>
public class Button : Widget
{
    const float PressedSize = .95f, PressedDrop = 2, ReleaseTime = .08f;

    float _press; // from 1, pressed, to 0, released
    float _heldFor, _sinceRepeat;
    bool _held;

    public Button(string name, Node parent) : base(name, parent) => Solid = true;

    /// <summary>False if the button is grey and can't be clicked.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>The time in seconds between the repeated clicks of a held button; 0 for no repeats. The first ones can be slower; after three seconds, each counts ten times.</summary>
    public float RepeatInterval { get; set; }

    /// <summary>True if the button has repeated its click since it was pressed. Releasing it then doesn't click it again.</summary>
    public bool HasRepeated { get; private set; }

    protected override bool Greyed => Grey || !Enabled;

    protected override Colour TintNow => _press == 0 ? Tint : Tint with { R = Dim(Tint.R, .16f), G = Dim(Tint.G, .16f), B = Dim(Tint.B, .11f) };

    protected override Matrix4x4 Local => _press == 0
        ? base.Local
        : Matrix4x4.CreateScale(1 - (1 - PressedSize) * _press) * base.Local * Matrix4x4.CreateTranslation(0, -PressedDrop * _press, 0);

    /// <summary>Clicks the button as the player would. Does nothing if it is disabled or hidden.</summary>
    public void Click()
    {
        HasRepeated = false;
        if (Enabled && Shown)
            OnClicked(Box.Centre);
    }

    protected internal override void OnPressed(Vector2 at)
    {
        if (!Enabled)
            return;
        (_held, HasRepeated, _press, _heldFor, _sinceRepeat) = (true, false, 1, 0, 0);
        InvalidateWorld();
        Canvas.StartMotion(this);
        base.OnPressed(at);
    }

    protected internal override void OnReleased(Vector2 at)
    {
        _held = false;
        Canvas.StartMotion(this);
        if (Enabled)
            base.OnReleased(at);
    }

    protected internal override void OnClicked(Vector2 at)
    {
        if (!Enabled || HasRepeated)
            return;
        Canvas.ButtonClicked?.Invoke(this);
        base.OnClicked(at);
    }

    protected internal override bool OnLongPressed() => Enabled && base.OnLongPressed();

    protected internal override void OnLeft()
    {
        _held = false;
        base.OnLeft();
    }

    protected internal override bool OnMotion(float seconds)
    {
        if (_held && Enabled && Shown)
        {
            if (RepeatInterval > 0)
                Repeat(seconds);
            return true;
        }
        _held = false;
        _press = MathF.Max(0, _press - seconds / ReleaseTime);
        InvalidateWorld();
        return _press > 0;
    }

    /// <summary>Stops the repeated clicks until the button is pressed again.</summary>
    internal void StopRepeats() => _held = false;

    // A pressed button is smaller, but its edge still counts as the button.
    protected internal override bool Touches(Vector2 point) => Touches(point, _press == 0 ? World : base.Local * ParentWidget!.World);

    byte Dim(byte part, float by) => (byte)(part * (1 - by * _press));

    void Repeat(float seconds)
    {
        const float RepeatDelay = .35f, FirstInterval = .15f, SpeedUp = .2f, TenfoldAfter = 3; // seconds; a press shorter than the delay is a single click
        _heldFor += seconds;
        _sinceRepeat += seconds;
        if (_heldFor < RepeatDelay || _sinceRepeat <= MathF.Max(RepeatInterval, FirstInterval - _heldFor * SpeedUp))
            return;
        (HasRepeated, _sinceRepeat) = (true, 0);
        Canvas.ButtonClicked?.Invoke(this);
        for (int clicks = _heldFor < TenfoldAfter ? 1 : 10; clicks > 0 && _held && Enabled && Shown; clicks--)
            base.OnClicked(Box.Centre);
    }
}
