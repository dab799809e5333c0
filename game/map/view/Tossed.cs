using System.Numerics;

namespace Gloamhold;

/// <summary>Something small that is flung up, falls, bounces and shrinks away; or flies to whom it now belongs.</summary>
/// <param name="way">Its speed at the start.</param>
/// <param name="seconds">How long it is there.</param>
/// <param name="home">Who gets it, if anybody does.</param>
sealed class Tossed(Vector3 way, float seconds, Node? home) : Component
{
    const float Gravity = 15, Rebound = .4f, Grip = .55f; // what a bounce leaves of its speed, upwards and along the floor
    const float Ground = .07f;
    const float Shrinking = .3f, Homing = .55f; // shares of its time
    const float Chest = .9f; // how high somebody catches it
    const float MostSpin = 620; // degrees in a second

    Vector3 _way = way, _spin, _from;
    float _age, _size;

    protected override void OnCreated()
    {
        _size = Node.Scale.X;
        var dice = Scene.Dice;
        _spin = new(dice.Between(-MostSpin, MostSpin), dice.Between(-MostSpin, MostSpin), 0);
    }

    protected override void OnFrame()
    {
        float passed = Scene.Clock.Delta, part = (_age += passed) / seconds;
        if (part >= 1)
        {
            Node.Destroy();
            return;
        }
        Node.Angles += _spin * passed;
        Node.Scale = new(_size * MathF.Min(1, (1 - part) / Shrinking));
        if (home is not null && part > 1 - Homing)
            FlyHome(home, 1 - (1 - part) / Homing);
        else
            Fall(passed);
    }

    void Fall(float passed)
    {
        _way.Y -= Gravity * passed;
        var place = Node.Position + _way * passed;
        if (place.Y < Ground && _way.Y < 0)
        {
            place.Y = Ground;
            _way *= new Vector3(Grip, -Rebound, Grip);
            _spin *= Grip;
        }
        Node.Position = _from = place;
    }

    void FlyHome(Node whom, float part) => Node.WorldPosition = Vector3.Lerp(_from, whom.WorldPosition + new Vector3(0, Chest, 0), part * part);
}
