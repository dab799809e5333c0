using System.Numerics;

namespace Gloamhold;

/// <summary>A small thing that is thrown up, falls, bounces and shrinks, or flies to its new owner.</summary>
/// <param name="velocity">The starting velocity, in world units per second.</param>
/// <param name="seconds">The time until the thing is gone.</param>
sealed class TossedThing(Vector3 velocity, float seconds, Node? newOwner) : Component
{
    const float Gravity = 15, BounceUp = .4f, BounceAlong = .55f; // world units per second², and the share of the speed that is left after a bounce, upwards and along the floor
    const float GroundHeight = .07f;
    const float ShrinkShare = .3f, HomingShare = .55f; // of the whole time
    const float CatchHeight = .9f; // world units above the owner's feet
    const float MostSpin = 620; // degrees per second

    Vector3 _velocity = velocity, _spin, _flightStart;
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
        Node.Scale = new(_size * MathF.Min(1, (1 - part) / ShrinkShare));
        if (newOwner is not null && part > 1 - HomingShare)
            FlyHome(newOwner, 1 - (1 - part) / HomingShare);
        else
            Fall(passed);
    }

    void Fall(float passed)
    {
        _velocity.Y -= Gravity * passed;
        var place = Node.Position + _velocity * passed;
        if (place.Y < GroundHeight && _velocity.Y < 0)
        {
            place.Y = GroundHeight;
            _velocity *= new Vector3(BounceAlong, -BounceUp, BounceAlong);
            _spin *= BounceAlong;
        }
        Node.Position = _flightStart = place;
    }

    void FlyHome(Node whom, float part) => Node.WorldPosition = Vector3.Lerp(_flightStart, whom.WorldPosition + new Vector3(0, CatchHeight, 0), part * part);
}
