namespace Gloamhold.Engine;

/// <summary>Handles what the clips of the figure on the same node call for, except blows: sounds, effects, weapon trails, camera shakes.</summary>
public sealed class ClipEffects(WorldLibrary library, SoundPlayer sounds) : Component
{
    Figure _figure = null!;
    WeaponTrail? _trail;
    string _trailState = ""; // the animation state that began the trail; an interrupted clip never ends it

    protected internal override void OnCreated()
    {
        _figure = Node.Get<Figure>()!;
        Answer<string>("OnSound", name => sounds.Effects.Play(name, Node.WorldPosition));
        Answer<int>("PlayFX", Play);
        Answer<int>("StopFX", Stop);
        Answer("ActiveTrail", BeginTrail);
        Answer("DeactiveTrail", EndTrail);
        Answer<string>("ActiveWeaponTrail", DrawSwing);
        Answer<float>("ScreenShake", Shake);
    }

    protected internal override void OnFrame()
    {
        if (_trail is { IsDrawing: true } && _figure.Animator.State != _trailState)
            EndTrail();
    }

    void Play(int number)
    {
        if (library.Models[_figure.Model].Effects.TryGetValue(number, out var play))
            library.Effects.Play(play.Effect, _figure.Socket(play.Socket));
    }

    void Stop(int number)
    {
        if (library.Models[_figure.Model].Effects.TryGetValue(number, out var play))
            foreach (var child in _figure.Socket(play.Socket).Children)
                if (child.Name == play.Effect)
                    child.Get<Effect>()?.Stop();
    }

    void BeginTrail()
    {
        if (!library.Models[_figure.Model].Sockets.ContainsKey("WEAPON"))
            return;
        var blade = _figure.Socket("WEAPON");
        _trail = blade.Get<WeaponTrail>() ?? blade.Add(new WeaponTrail());
        (_trail.IsDrawing, _trailState) = (true, _figure.Animator.State);
    }

    void EndTrail()
    {
        if (_trail is not null)
            _trail.IsDrawing = false;
    }

    /// <summary>Draws a large arc in front of the figure: "rtol" and "ltor" sideways, "utod" from above.</summary>
    void DrawSwing(string way)
    {
        const float Lean = 20; // degrees; a level arc would look like a mere line from most cameras
        float? roll = way switch { "rtol" => 90 - Lean, "ltor" => -90 - Lean, "utod" => 180 - Lean, _ => null };
        if (roll is { } turn)
            library.Effects.Play("slash", Node, new(0, _figure.Size.Y / 2, 0)).Node.Angles = new(turn, -90, 0);
    }

    void Shake(float strength)
    {
        if (strength > 0)
            CameraRig.ShakeAll(Scene, strength);
    }
}
