using System.Numerics;

namespace Gloamhold;

/// <summary>The places of the fighters on the stage: the hero in front, the monsters at the far side, so that all of them can be seen.</summary>
public static class Formation
{
    const float FighterScale = 1.3f; // larger than on a layer, because the camera is closer
    const float PetSize = .72f; // share of the owner's size
    const float MaxHeight = 2.9f, MaxHalfWidth = 1.45f; // units that fit into the picture: four fifths of a figure's height, and half its width
    const float StepSeconds = .4f, StepHeight = .5f;

    static readonly Vector3 _hero = new(1f, 0, 1.1f);
    static readonly Vector3 _pet = new(1.05f, 0, .1f); // relative to the owner
    static readonly Vector3 _behindFirst = new(-1, 0, -1.1f); // a step behind the first place, where a dead monster may still lie
    static readonly Vector3[] _places = [new(-1.05f, 0, .25f), new(-.15f, 0, -3.7f), new(1.8f, 0, -2.2f), new(-2.1f, 0, -3.9f), new(2.3f, 0, -4.4f)];
    static readonly Vector3[] _besidesBoss = [_behindFirst, new(1.75f, 0, -2.1f), new(-2.15f, 0, -3.7f), new(2.4f, 0, -4.6f), new(-1.6f, 0, -5.4f)];

    /// <summary>Creates the hero's place, turned towards the first monster.</summary>
    public static Node AddHeroPlace(Node stage, bool boss) => CreatePlace(stage, "SpawnPoint(Player)", _hero, GetPlaces(boss)[0]);

    /// <summary>Creates a monster's place, turned towards the hero.</summary>
    /// <param name="boss">True if the first monster is a boss, who needs more room.</param>
    public static Node AddMonsterPlace(Node stage, int number, bool boss) => CreatePlace(stage, $"SpawnPoint({number + 1})", GetPlaces(boss)[number], _hero);

    /// <summary>Lets the hero's new target jump to the free place before him. Behind his back, nobody would see it.</summary>
    /// <param name="first">True for the first place, false for the one a step behind it.</param>
    public static void MoveToFront(Node monster, Node hero, bool first)
    {
        var (from, to) = (monster.Position, first ? _places[0] : _behindFirst);
        monster.Tween(0, 1, StepSeconds, share => monster.Position = Vector3.Lerp(from, to, share) + new Vector3(0, MathF.Sin(share * MathF.PI) * StepHeight, 0));
        monster.TurnTo(Towards(_hero - to), StepSeconds);
        hero.LookAt(monster.Parent!.WorldPosition + to);
    }

    /// <summary>Adds the pet that accompanies a hero, beside his place.</summary>
    public static void AddPet(Node place, IPlayer owner, bool left = false)
    {
        if (GameApplication.Instance.IsWatched && owner.GetCurrentFollowPet() is { _data: not null } pet)
            new Node("SpawnPoint(Pet)", place) { Position = left ? _pet with { X = -_pet.X } : _pet, Scale = new(PetSize) }.Add(new PetInFight(owner, pet));
    }

    /// <summary>Shrinks a place if its figure doesn't fit into the picture.</summary>
    public static void ShrinkToFit(Node place, Figure figure)
    {
        float share = MathF.Min(MaxHeight / .8f / (figure.Size.Y * FighterScale), MaxHalfWidth / (figure.Size.X * FighterScale));
        place.Scale = new(FighterScale * MathF.Min(1, share));
    }

    static Vector3[] GetPlaces(bool boss) => boss ? _besidesBoss : _places;

    static Node CreatePlace(Node stage, string name, Vector3 place, Vector3 other) =>
        new(name, stage) { Position = place, Scale = new(FighterScale), Angles = Towards(other - place) };

    static Vector3 Towards(Vector3 way) => new(0, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0);
}
