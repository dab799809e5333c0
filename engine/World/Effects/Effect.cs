namespace Gloamhold.Engine;

/// <summary>A running effect on a node of its own. It emits pictures and light, and destroys the node when it is over.</summary>
public sealed class Effect : Glowing
{
    const float StopSeconds = .3f; // seconds in which endless pictures vanish after a stop

    readonly EffectKind _kind;
    readonly ParticleSet[] _sets;
    readonly List<Light> _lights = [];
    double _stopAge = double.PositiveInfinity;

    internal Effect(EffectKind kind)
    {
        _kind = kind;
        _sets = [.. kind.Emitters.Select(static emitter => new ParticleSet(emitter))];
    }

    public string Name => _kind.Name;

    public double Age { get; private set; }

    /// <summary>The seconds until the effect is over; infinite for an endless effect that has not been stopped.</summary>
    public float Remaining
    {
        get
        {
            float most = 0;
            foreach (var set in _sets)
                most = MathF.Max(most, set.Remaining);
            for (int i = 0; i < _kind.Flashes.Count; i++)
                most = MathF.Max(most, (float)(Math.Min(_kind.Flashes[i].Seconds, _stopAge + StopSeconds) - Age));
            return most;
        }
    }

    /// <summary>The colour that is multiplied with all pictures.</summary>
    public Colour Tint { get; set; } = Colour.White;

    /// <summary>Emits no more pictures. Those that exist live on, and endless ones vanish soon.</summary>
    public void Stop()
    {
        if (Age >= _stopAge)
            return;
        _stopAge = Age;
        foreach (var set in _sets)
            set.Stop(StopSeconds);
    }

    protected internal override void OnCreated()
    {
        foreach (var flash in _kind.Flashes)
            _lights.Add(new Node("light", Node) { Position = flash.At }.Add(new Light { Colour = flash.Colour, Range = flash.Range, Flicker = flash.Flicker }));
        UpdateLights();
    }

    protected internal override void OnFrame()
    {
        Age += Scene.Clock.Delta;
        foreach (var set in _sets)
            set.Step(Scene.Clock.Delta, Node.World, Scene.Dice);
        UpdateLights();
        if (Remaining <= 0)
            Node.Destroy();
    }

    internal override void Draw(EffectBrush brush)
    {
        var world = Node.World;
        foreach (var set in _sets)
            set.Draw(brush, world, Tint);
    }

    void UpdateLights()
    {
        for (int i = 0; i < _lights.Count; i++)
        {
            var flash = _kind.Flashes[i];
            double left = float.IsPositiveInfinity(flash.Seconds) ? 1 : 1 - Age / flash.Seconds;
            if (Age > _stopAge)
                left = Math.Min(left, 1 - (Age - _stopAge) / StopSeconds);
            _lights[i].Strength = flash.Strength * (float)Math.Max(0, left);
        }
    }
}
