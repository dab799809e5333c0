using System.Numerics;

namespace Gloamhold;

/// <summary>Shows the hero's pet on a layer, where it follows him one block behind.</summary>
sealed class PetWalk(Pet pet, Expedition run) : Component
{
    const float Pace = 5, TurnPace = 10; // world units per second, and the rate of turning
    const float Size = .8f; // of the model's full size

    static readonly (int X, int Y)[] _beside = [(-1, 0), (0, -1), (1, 0), (0, 1), (0, 0)];

    Figure _figure = null!;
    (int X, int Y) _hero;
    Vector3 _stands, _goal;
    float _faces; // degrees
    bool _runs;

    protected override void OnCreated()
    {
        _figure = Node.Add(new Figure(GameApplication.Instance.Library.Models, pet._data!._strPrefab));
        Jump();
    }

    protected override void OnFrame()
    {
        if (run.At != _hero)
            Follow();
        var way = _goal - _stands;
        float length = way.Length(), step = Pace * MathF.Max(.5f, length) * Scene.Clock.Delta; // faster if the pet is far behind
        if ((length > step || _runs && run.IsWalking) != _runs)
            _figure.Animator.Play((_runs = !_runs) ? "RUN" : "IDLE");
        if (length > 0)
        {
            _stands = length > step ? _stands + way / length * step : _goal;
            _faces += MathF.IEEERemainder(float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)) - _faces, 360) * (1 - MathF.Exp(-TurnPace * Scene.Clock.Delta));
        }
        Stand();
    }

    void Stand() => Node.World = Furniture.Stand(_stands, _faces, Size);

    void Follow()
    {
        if (Math.Abs(run.At.X - _hero.X) + Math.Abs(run.At.Y - _hero.Y) > 2)
        {
            Jump(); // the hero was carried to another place
            return;
        }
        _goal = GameMap.GetBlockPosition(_hero.X, _hero.Y);
        _hero = run.At;
    }

    void Jump()
    {
        _hero = run.At;
        var (x, y) = _beside.First(step => step == default || run.Map.IsBlockOpen(_hero.X + step.X, _hero.Y + step.Y));
        _stands = _goal = GameMap.GetBlockPosition(_hero.X + x, _hero.Y + y);
        if (GameMap.GetBlockPosition(_hero.X, _hero.Y) - _stands is var way && way != default)
            _faces = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)); // towards the hero
        Stand();
    }
}
