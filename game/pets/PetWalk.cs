using System.Numerics;

namespace Gloamhold;

/// <summary>Shows the hero's pet on a layer, where it follows him one block behind.</summary>
sealed class PetWalk(Pet pet, Expedition run) : Component
{
    const float Speed = 5, TurnRate = 10; // the speed is in world units per second, at a distance of one unit
    const float Size = .8f; // of the model's full size

    static readonly (int X, int Y)[] _neighbours = [(-1, 0), (0, -1), (1, 0), (0, 1), (0, 0)];

    Figure _figure = null!;
    (int X, int Y) _lastHeroBlock;
    Vector3 _position, _goal;
    float _yaw; // degrees
    bool _isRunning;

    protected override void OnCreated()
    {
        _figure = Node.Add(new Figure(GameApplication.Instance.Library.Models, pet._data!._strPrefab));
        AppearBesideHero();
    }

    protected override void OnFrame()
    {
        if (run.At != _lastHeroBlock)
            Follow();
        var way = _goal - _position;
        float length = way.Length(), step = Speed * MathF.Max(.5f, length) * Scene.Clock.Delta; // faster if the pet is far behind
        if ((length > step || _isRunning && run.IsWalking) != _isRunning)
            _figure.Animator.Play((_isRunning = !_isRunning) ? "RUN" : "IDLE");
        if (length > 0)
        {
            _position = length > step ? _position + way / length * step : _goal;
            _yaw += MathF.IEEERemainder(float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)) - _yaw, 360) * (1 - MathF.Exp(-TurnRate * Scene.Clock.Delta));
        }
        PlaceModel();
    }

    void PlaceModel() => Node.World = ModelPlacer.GetStandingTransform(_position, _yaw, Size);

    void Follow()
    {
        if (Math.Abs(run.At.X - _lastHeroBlock.X) + Math.Abs(run.At.Y - _lastHeroBlock.Y) > 2)
        {
            AppearBesideHero(); // the hero was carried to another place
            return;
        }
        _goal = GameMap.GetBlockPosition(_lastHeroBlock.X, _lastHeroBlock.Y);
        _lastHeroBlock = run.At;
    }

    void AppearBesideHero()
    {
        _lastHeroBlock = run.At;
        var (x, y) = _neighbours.First(step => step == default || run.Map.IsBlockOpen(_lastHeroBlock.X + step.X, _lastHeroBlock.Y + step.Y));
        _position = _goal = GameMap.GetBlockPosition(_lastHeroBlock.X + x, _lastHeroBlock.Y + y);
        if (GameMap.GetBlockPosition(_lastHeroBlock.X, _lastHeroBlock.Y) - _position is var way && way != default)
            _yaw = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)); // towards the hero
        PlaceModel();
    }
}
