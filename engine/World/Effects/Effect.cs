namespace Gloamhold.Engine;

/// <summary>An effect under way at a node of its own: it gives off pictures, lights up, ends by itself and then takes its node away.</summary>
public sealed class Effect : Glowing
{
    const float StopSeconds = .3f; // in which endless pictures vanish once it is stopped

    readonly EffectKind _kind;
    readonly ParticleSet[] _sets;
    readonly List<Light> _lights = [];
    Action? _then;
    float _stopped = float.PositiveInfinity;

    internal Effect(EffectKind kind, Action? then)
    {
        (_kind, _then) = (kind, then);
        _sets = [.. kind.Emitters.Select(static emitter => new ParticleSet(emitter))];
    }

    public string Name => _kind.Name;

    /// <summary>Seconds since it began.</summary>
    public float Age { get; private set; }

    /// <summary>Seconds until its last picture is gone; infinite while nobody stops an endless one.</summary>
    public float Remaining
    {
        get
        {
            float most = 0;
            foreach (var set in _sets)
                most = MathF.Max(most, set.Remaining);
            for (int i = 0; i < _kind.Flashes.Count; i++)
                most = MathF.Max(most, MathF.Min(_kind.Flashes[i].Seconds, _stopped + StopSeconds) - Age);
            return most;
        }
    }

    /// <summary>Every colour is multiplied with it.</summary>
    public Colour Tint { get; set; } = Colour.White;

    /// <summary>It also goes on while the game stands still, as previews in windows do.</summary>
    public bool Real { get; set; }

    /// <summary>Gives off nothing more; what is there already lives on.</summary>
    public void Stop()
    {
        if (Age >= _stopped)
            return;
        _stopped = Age;
        foreach (var set in _sets)
            set.Stop(StopSeconds);
    }

    protected internal override void OnCreated()
    {
        foreach (var flash in _kind.Flashes.Skip(_lights.Count)) // a copy already has its own
            _lights.Add(new Node("light", Node) { Position = flash.At }.Add(new Light { Colour = flash.Colour, Range = flash.Range, Flicker = flash.Flicker }));
        Shine();
    }

    protected internal override void OnFrame()
    {
        float seconds = Real ? Scene.Clock.RealDelta : Scene.Clock.Delta;
        Age += seconds;
        foreach (var set in _sets)
            set.Step(seconds, Node.World, Scene.Dice);
        Shine();
        if (Remaining > 0)
            return;
        var then = _then;
        _then = null;
        Node.Destroy();
        then?.Invoke();
    }

    protected internal override void OnCopied()
    {
        (Age, _stopped) = (0, float.PositiveInfinity);
        for (int i = 0; i < _sets.Length; i++)
            _sets[i] = new(_kind.Emitters[i]);
    }

    internal override void Draw(EffectBrush brush)
    {
        var world = Node.World;
        foreach (var set in _sets)
            set.Draw(brush, world, Tint);
    }

    void Shine()
    {
        for (int i = 0; i < _lights.Count; i++)
        {
            var flash = _kind.Flashes[i];
            float left = float.IsPositiveInfinity(flash.Seconds) ? 1 : 1 - Age / flash.Seconds;
            if (Age > _stopped)
                left = MathF.Min(left, 1 - (Age - _stopped) / StopSeconds);
            _lights[i].Strength = flash.Strength * MathF.Max(0, left);
        }
    }
}
