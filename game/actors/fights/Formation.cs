using System.Numerics;

namespace Gloamhold;

/// <summary>Where the fighters stand on the stage: the hero in front, the monsters about the far side, so that one sees them all.</summary>
public static class Formation
{
    const float Size = 1.3f; // of the fighters: here one sees them from near by
    const float PetSize = .72f; // of its owner's
    const float Tallest = 2.9f, Widest = 1.45f; // the picture shall hold a giant's hat too, and both his fists: half of his width counts
    const float StepSeconds = .4f, StepHeight = .5f;

    static readonly Vector3 _hero = new(1f, 0, 1.1f);
    static readonly Vector3 _pet = new(1.05f, 0, .1f); // as its owner sees it
    static readonly Vector3 _second = new(-1, 0, -1.1f); // a step behind the first place, where somebody may still lie
    static readonly Vector3[] _places = [new(-1.05f, 0, .25f), new(-.15f, 0, -3.7f), new(1.8f, 0, -2.2f), new(-2.1f, 0, -3.9f), new(2.3f, 0, -4.4f)];
    static readonly Vector3[] _besidesBoss = [_second, new(1.75f, 0, -2.1f), new(-2.15f, 0, -3.7f), new(2.4f, 0, -4.6f), new(-1.6f, 0, -5.4f)];

    /// <summary>The hero's place, from which he looks at the first monster.</summary>
    public static Node Hero(Node stage, bool boss) => Place(stage, "SpawnPoint(Player)", _hero, Places(boss)[0]);

    /// <summary>A monster's place, from which it looks at the hero.</summary>
    /// <param name="boss">The first of them is a boss, who needs more room.</param>
    public static Node Monster(Node stage, int number, bool boss) => Place(stage, $"SpawnPoint({number + 1})", Places(boss)[number], _hero);

    /// <summary>Whom the hero turns to hops to the free side before him: behind his back nobody would see it.</summary>
    /// <param name="first">To the first place; otherwise a step behind it.</param>
    public static void StepUp(Node monster, Node hero, bool first)
    {
        var (from, to) = (monster.Position, first ? _places[0] : _second);
        monster.Tween(0, 1, StepSeconds, share => monster.Position = Vector3.Lerp(from, to, share) + new Vector3(0, MathF.Sin(share * MathF.PI) * StepHeight, 0));
        monster.TurnTo(Towards(_hero - to), StepSeconds);
        hero.LookAt(monster.Parent!.WorldPosition + to);
    }

    /// <summary>Lets the pet that goes along with somebody stand beside his place.</summary>
    /// <param name="left">At his left; otherwise at his right.</param>
    public static void Pet(Node place, IPlayer owner, bool left = false)
    {
        if (GameApplication.Instance.IsWatched && owner.GetCurrentFollowPet() is { _data: not null } pet)
            new Node("SpawnPoint(Pet)", place) { Position = left ? _pet with { X = -_pet.X } : _pet, Scale = new(PetSize) }.Add(new PetInFight(owner, pet));
    }

    /// <summary>Makes a place smaller for who would not fit into the picture there.</summary>
    public static void Fit(Node place, Figure figure)
    {
        float share = MathF.Min(Tallest / .8f / (figure.Size.Y * Size), Widest / (figure.Size.X * Size));
        place.Scale = new(Size * MathF.Min(1, share));
    }

    static Vector3[] Places(bool boss) => boss ? _besidesBoss : _places;

    static Node Place(Node stage, string name, Vector3 place, Vector3 other) =>
        new(name, stage) { Position = place, Scale = new(Size), Angles = Towards(other - place) };

    static Vector3 Towards(Vector3 way) => new(0, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0);
}
