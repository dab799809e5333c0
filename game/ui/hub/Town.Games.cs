using System.Numerics;

namespace Gloamhold;

// The island of the games, beside the town: the arena, the hall of trials and the training dummy. It is shown only while the hero is there.
public sealed partial class Town
{
    static readonly Vector3 _wayToGames = new(17, 0, -2.2f); // from the hero's place in the town to his place at the games

    const float GlideSeconds = .9f, LeapHeight = 2.4f;
    const float FirstRoarDelay = 1.2f; // seconds until Mount Hiccup first roars; the hero has arrived by then
    const int StallIndex = 4;

    static readonly (string Name, float X, float Z, float Yaw, float Size)[] _gamesHouses = [("duelring", -2.75f, 1.5f, 166, .84f), ("trialhall", 3.2f, 1.7f, 196, .84f)];

    static readonly (string Model, float X, float Z, float Yaw, float Size)[] _gamesThings =
    [
        ("tree", -5.6f, 4.4f, 0, 1.2f), ("pine", 5.9f, 3.8f, 0, 1.2f), ("tree", 5.8f, -1.6f, 0, 1),
        ("pine", -5.9f, -1, 0, 1.1f), ("pine", -4.2f, 5.9f, 0, 1.3f), ("tree", 4.3f, 5.8f, 0, 1.2f),
        ("bench", -2.6f, -1.6f, 20, 1), ("bench", -4.4f, -.9f, 40, 1), ("barrel", 5.1f, -.2f, 0, .8f),
        ("hedge", -1.6f, -6.3f, 188, 1.05f), ("hedge", 1.6f, -6.3f, 172, 1.05f), ("hedge", -3.1f, -6.5f, 166, 1.05f), ("hedge", 3.1f, -6.5f, 194, 1.05f),
    ];

    static readonly Vector2[] _gamesLamps = [new(-1.1f, -3.4f), new(1.1f, -3.4f), new(.5f, .9f)];

    static readonly (Vector3 Place, float Size)[] _guestPlaces =
    [
        (new(0, -1.6f, 8.4f), 1.75f), // Mount Hiccup, behind the far edge
        (new(-.75f, 0, 2.9f), .66f), (new(.55f, 0, 2.5f), .66f), (new(1.75f, 0, 2.9f), .66f), (new(.2f, 0, 3.4f), 1.15f), // the mountain's three guards, and the stall
        (new(0, -1.3f, 8.8f), 1), // Grandmother Weather, who floats
    ];

    readonly string[] _guests = [.. _guestPlaces.Select(static _ => "")];

    Node? _games;
    Player? _player;
    Pet? _petBesideHero;

    /// <summary>True while the hero is at the games, false while he is in the town square.</summary>
    public bool AtGames { get; private set; }

    /// <summary>True while the hero moves between the islands.</summary>
    public bool IsLeaping { get; private set; }

    /// <summary>Sets who is at the games for a while: Mount Hiccup, his three guards, the stall that opens after him, and Grandmother Weather.</summary>
    /// <param name="models">The names of their models, in this order; empty for whoever is away.</param>
    public void SetGuests(params string[] models)
    {
        for (int guest = 0; guest < _guests.Length; guest++)
            if (_guests[guest] != models[guest])
            {
                _guests[guest] = models[guest];
                if (_games)
                    PlaceGuest(_games, guest);
            }
    }

    /// <summary>Moves the camera and the hero to the games, or back to the town square.</summary>
    public void Visit(bool games, Action arrived)
    {
        if (games == AtGames)
            return;
        (AtGames, IsLeaping) = (games, true);
        _games ??= BuildGames();
        _games.Active = true;
        _air.FogCentre = _viewCentre;
        var way = games ? _wayToGames : -_wayToGames;
        _viewCentre.MoveTo(new(games ? _wayToGames.X : 0, 0, 0), GlideSeconds).Ease(Ease.InOutSine).Real().Then(Arrive);
        _player?.PlayAnim("RUN");
        LeapAcross(Hero, way);
        if (Node.Find("pet") is { } pet)
            LeapAcross(pet, way);

        void Arrive()
        {
            IsLeaping = false;
            _player?.PlayAnim(RelaxedClip);
            PlaceListener();
            if (!games)
                (_games.Active, _air.FogCentre) = (false, null);
            arrived();
        }
    }

    /// <summary>Moves somebody over the gap between the islands.</summary>
    static void LeapAcross(Node who, Vector3 way)
    {
        var (from, angles) = (who.Position, who.Angles);
        who.Angles = angles with { Y = way.X > 0 ? 90 : 270 };
        who.Tween(0, 1, GlideSeconds, part => who.Position = from + way * Ease.InOutSine.At(part) + new Vector3(0, LeapHeight * MathF.Sin(part * MathF.PI), 0)).Real().Then(() => who.Angles = angles);
    }

    Node BuildGames()
    {
        var islet = new Node("games", Node) { Position = new(_wayToGames.X, 0, 0) };
        var ground = new MeshBuilder();
        TownIsland.Add(ground);
        Pave(ground, new(0, -6.8f), new(0, -1.2f));
        Pave(ground, new(-6.2f, -2.4f), new(-.4f, -2.4f));
        Pave(ground, new(.4f, -1.6f), new(2.6f, .2f));
        new Node("ground", islet).Add(new StaticMesh(ground, casts: false));

        var things = new MeshBuilder();
        foreach (var (model, x, z, yaw, size) in _gamesHouses.Concat(_gamesThings))
            things.Add(BakeCoarse(model), PlacementOf(x, z, yaw, size));
        foreach (var lamp in _gamesLamps)
        {
            things.Add(BakeCoarse("lamp"), PlacementOf(lamp.X, lamp.Y, 180, 1));
            _library.Effects.Play("lamp", islet, new(lamp.X, 1.7f, lamp.Y));
        }
        Plant(things);
        new Node("things", islet).Add(new StaticMesh(things, casts: true));
        for (int guest = 0; guest < _guests.Length; guest++)
            PlaceGuest(islet, guest);
        AddFigure(islet, "trainingdummy", 3.1f, -3.6f, 205, 1.1f);
        AddFigure(islet, "fanfare", -1.3f, -.6f, 168, 1);
        AddFigure(islet, "snailsquire", -1.7f, -4.9f, 172, .8f);
        AddFigure(islet, "bullbutler", 1.1f, -4.9f, 192, .75f);
        return islet;
    }

    void PlaceGuest(Node islet, int guest)
    {
        string name = $"guest{guest}";
        islet.Find(name)?.Destroy();
        if (_guests[guest].Length == 0)
            return;
        var (place, size) = _guestPlaces[guest];
        var figure = AddFigure(islet, _guests[guest], place.X, place.Z, 180, size, name);
        figure.Position += new Vector3(0, place.Y, 0);
        if (guest == StallIndex)
        {
            _library.Effects.Play("fireworks", figure);
            Crackle(figure);
        }
        else if (guest == 0)
            Roar(figure.Get<Figure>()!, wait: FirstRoarDelay);
    }

    /// <summary>Plays the sound of the fireworks again and again, while they can be seen.</summary>
    void Crackle(Node stall) => stall.Later("crackle", stall.Scene.Dice.Between(.8f, 3), () =>
    {
        Crackle(stall);
        if (stall.Shown)
            GameApplication.Instance.Sound.Effects.Play("fireworks", stall.WorldPosition);
    });

    /// <summary>Lets Mount Hiccup roar after some seconds, and then now and then.</summary>
    void Roar(Figure mountain, float wait) => mountain.Later("roar", wait, () =>
    {
        Roar(mountain, mountain.Scene.Dice.Between(10, 30));
        if (!mountain.Shown)
            return;
        mountain.Animator.Play("ROAR");
        mountain.Later("calm", mountain.Animator.Length("ROAR"), () => mountain.Animator.Play("IDLE"));
        GameApplication.Instance.Sound.Effects.Play("mountain-breaks", mountain.Node.WorldPosition);
    });
}
