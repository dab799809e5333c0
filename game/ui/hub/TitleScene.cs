using System.Numerics;

namespace Gloamhold;

/// <summary>
/// The title picture: the town on its island at dusk, and the tower that hangs below. This is the same town that the player
/// then enters, so one flight of the camera leads there.
/// </summary>
public sealed class TitleScene
{
    const float FlightSeconds = 1.8f, FlightRise = 5;
    const float TowerWidthAtEnd = .55f; // the scale of the tower's width at the end of the flight, so that the island hides it
    const float Bob = .3f, BobSeconds = 3.2f, CloudDrift = 5, CloudSeconds = 24;

    static readonly Vector3 _eye = new(0, 5, -62), _aim = new(0, -6.2f, 0);

    readonly (Vector3, Vector3, Vector3) _heroInTown; // the hero's position, scale and angles in the town

    readonly ModelLibrary _models;
    readonly Atmosphere _air = TitleAir.Dusk(), _townAir;
    readonly Node _tower;
    readonly Figure _hero;
    readonly Effect _clouds;
    readonly Tween _bob;
    float _floatHeight;

    public TitleScene(Scene scene, WorldLibrary library)
    {
        _models = library.Models;
        Town = new(scene, library);
        (_townAir, _clouds) = (Town.Node.Get<Atmosphere>()!, Town.Node["clouds"].Get<Effect>()!);
        (_townAir.Enabled, Town.Camera.Enabled, Town.Hero.Active) = (false, false, false);
        _clouds.Tint = Colour.Clear;

        _heroInTown = (Town.Hero.Position, Town.Hero.Scale, Town.Hero.Angles);

        Node = new("title", scene.Root);
        Node.Add(_air);
        Camera = new Node("camera", Node) { Position = _eye }.Add(new Camera { FieldOfView = Town.Camera.FieldOfView });
        Camera.Node.LookAt(_aim);
        library.Effects.Play("titlesky", Node);
        library.Effects.Play("titleclouds", Node).Node.MoveTo(new(CloudDrift, 0, 0), CloudSeconds).Ease(Ease.InOutSine).PingPong();
        library.Effects.Play("gloam", Node);

        _tower = new("tower", Node);
        _tower.Add(new StaticMesh(TitleTower.Build(library)));
        _tower.Add(new TitleLights(library));
        library.Effects.Play("titlewindows", _tower);
        library.Effects.Play("evening", _tower, new(0, 2.5f, -2));
        _hero = new Node("hero", _tower) { Position = TitleTower.Landing, Angles = new(0, 150, 0), Scale = new(2.05f) }.Add(new Figure(library.Models, IPlayer.CloakedModel));
        library.Effects.Play("lantern", _hero.Socket("TORCH"), new(0, .7f, .3f));
        FlyBat(library);
        _bob = Node.Tween(0, Bob, BobSeconds, Float).Ease(Ease.InOutSine).PingPong();
    }

    public Node Node { get; }

    public Town Town { get; }

    public Camera Camera { get; }

    /// <summary>Shows the player's hero as he looks now.</summary>
    public void Show(Player player)
    {
        string body = player.GetViewModel();
        if (body == IPlayer.PlainModel && player.GetWingView() == 0)
            body = IPlayer.CloakedModel;
        Node.Scene.RunInBackground(_models.GetLook(body), _ => // loads in the background, so that a figure is always there
        {
            if (_hero.Gone)
                return;
            _hero.Model = body;
            player.Dress(_hero);
            _hero.Wear("TORCH", "lantern");
        });
    }

    /// <summary>Flies the camera over the island to the town's own view. After that the town is complete, and the title can be destroyed.</summary>
    public void FlyToTown(Player player, Action then)
    {
        var hero = Town.Hero;
        var (home, size, angles) = _heroInTown;
        var eye = Town.Camera.Node;
        var aim = eye.Position + eye.Forward * Vector3.Distance(eye.Position, home);
        float height = _floatHeight;
        _bob.Stop();
        _hero.Node.Active = false;
        hero.Active = true;
        Town.Welcome(player);
        player.PlayAnim("RUN");
        Node.Tween(0, 1, FlightSeconds, Fly).Real().Then(Arrive);

        void Fly(float time)
        {
            float part = Ease.InOutSine.At(time);
            Float(height * (1 - part));
            var rise = new Vector3(0, FlightRise * MathF.Sin(part * MathF.PI), 0);
            Camera.Node.Position = Vector3.Lerp(_eye, eye.Position, part) + rise;
            Camera.Node.LookAt(Vector3.Lerp(_aim, aim, part));
            TitleAir.Blend(_air, _townAir, part);
            float wide = float.Lerp(1, TowerWidthAtEnd, part * part * part);
            _tower.Scale = new(wide, 1, wide);
            _clouds.Tint = Colour.White.Fade(part);
            hero.Position = Leap(home, time);
            hero.Scale = Vector3.Lerp(_hero.Node.Scale, size, part);
            hero.Angles = angles with { Y = time < .8f ? 18 : float.Lerp(18, angles.Y, (time - .8f) * 5) }; // he turns round in the last fifth
        }

        void Arrive()
        {
            player.PlayAnim(Town.RelaxedClip);
            Node.Active = false;
            (_townAir.Enabled, Town.Camera.Enabled) = (true, true);
            then();
        }
    }

    /// <summary>Ends the flight at once and shows the town.</summary>
    public void EndFlight()
    {
        if (Node.Gone)
            return;
        Float(0);
        Node.Active = false; // stops the flight: destroying takes effect later
        Node.Destroy();
        (Town.Hero.Position, Town.Hero.Scale, Town.Hero.Angles) = _heroInTown;
        (_townAir.Enabled, Town.Camera.Enabled, Town.Hero.Active) = (true, true, true);
        _clouds.Tint = Colour.White;
    }

    /// <summary>Returns where the hero is on his way to his place in the town: he leaps up to the lawn and runs straight ahead.</summary>
    static Vector3 Leap(Vector3 home, float time)
    {
        const float LandingTime = .4f, LeapHeight = 1.6f; // the share of the flight after which the hero lands, and how high he leaps
        float leap = MathF.Min(1, time / LandingTime);
        float height = float.Lerp(TitleTower.Landing.Y, home.Y, MathF.Sqrt(leap)) + LeapHeight * MathF.Sin(leap * MathF.PI);
        return Vector3.Lerp(TitleTower.Landing, home, MathF.Min(1, time / .85f)) with { Y = height };
    }

    void Float(float height)
    {
        _floatHeight = height;
        Town.Node.Position = _tower.Position = new(0, height, 0);
        _air.FloorHeight = _townAir.FloorHeight + height;
    }

    void FlyBat(WorldLibrary library)
    {
        var bat = new Node("bat", Node) { Position = new(-24, -19, -9), Angles = new(0, 110, 0), Scale = new(1.5f) };
        bat.Add(new Figure(library.Models, "bat"));
        bat.MoveTo(new(24, -5, -9), 11).Times(0); // for ever
    }
}
