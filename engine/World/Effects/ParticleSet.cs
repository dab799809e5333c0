/*
 * Simulates and draws the pictures of one emitter in a fixed array whose first _count entries are
 * alive, oldest first. Each Step ages and moves the living ones, then waits for the delay, emits
 * the opening burst once and goes on at the emitter's rate. Draw derives size, colour and angle
 * afresh from age and lifetime and changes nothing in the set. If the emitter follows its node,
 * places stay in the node's space until they are drawn; otherwise Emit turns them into world space
 * once.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The pictures that an emitter has emitted and that still exist.</summary>
sealed class ParticleSet(Emitter emitter)
{
    const float Degree = MathF.PI / 180;

    struct Particle
    {
        /// <summary>
        /// Both are in the node's space if the emitter follows it, otherwise in world space.
        /// </summary>
        public Vector3 Place, Velocity;
        public double Age, Life; // double, because some pictures stay for days: a float would then lose the time of a frame
        /// <summary>
        /// Size is the full width, which Draw halves. Turn is in degrees and Spin in degrees per
        /// second.
        /// </summary>
        public float Size, Turn, Spin;
        public Colour Colour;
    }

    readonly Particle[] _particles = new Particle[emitter.MaxCount];
    int _count;
    /// <summary>
    /// _dueParticles carries the fraction of a picture that is still owed from one step to the
    /// next.
    /// </summary>
    float _age, _dueParticles;
    bool _begun, _stopped;

    /// <summary>The seconds until the last picture is gone.</summary>
    public float Remaining
    {
        get
        {
            // Counts pictures yet to come as well as living ones. With a delay of 1, 2 seconds of
            // emission and lifetimes up to 3, a new set returns 1 + 2 + 3 = 6. After Stop, the
            // living pictures alone count.
            float most = 0;
            if (!_stopped && !_begun)
                most = emitter.Delay - _age + emitter.Life.To;
            if (!_stopped && emitter.Rate > 0 && _age < emitter.Delay + emitter.Seconds)
                most = emitter.Delay + emitter.Seconds - _age + emitter.Life.To;
            for (int i = 0; i < _count; i++)
                most = MathF.Max(most, (float)(_particles[i].Life - _particles[i].Age));
            return most;
        }
    }

    /// <summary>Emits no more pictures. Endless ones vanish within the given seconds.</summary>
    public void Stop(float seconds)
    {
        _stopped = true;
        // Life counts from a picture's emission, so its present age is added. Pictures with a
        // finite life simply live it out.
        for (int i = 0; i < _count; i++)
            if (double.IsPositiveInfinity(_particles[i].Life))
                _particles[i].Life = _particles[i].Age + seconds;
    }

    public void Step(float seconds, in Matrix4x4 world, Dice dice)
    {
        // Moving comes before emitting, so a picture emitted in this step starts at age 0 in its
        // first place.
        Move(seconds);
        _age += seconds;
        if (_stopped || _age < emitter.Delay)
            return;
        if (!_begun)
        {
            _begun = true;
            for (int i = 0; i < emitter.Count; i++)
                Emit(world, dice);
            if (emitter.Rate > 0 && float.IsPositiveInfinity(emitter.Seconds))
                Prewarm(world, dice);
        }
        if (emitter.Rate <= 0 || _age > emitter.Delay + emitter.Seconds)
            return;
        // At a rate of 10, a step of .25 seconds owes 2.5 pictures: two are emitted and .5 stays,
        // so the next such step emits three. Pictures refused because the array is full are not
        // owed later.
        for (_dueParticles += seconds * emitter.Rate; _dueParticles >= 1; _dueParticles--)
            Emit(world, dice);
    }

    public void Draw(EffectBrush brush, in Matrix4x4 world, Colour tint)
    {
        // Pictures in world space already got the scale in Emit, so applying it here would count
        // it twice.
        float scale = emitter.Follows ? world.Scale() : 1;
        for (int i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            bool endless = double.IsPositiveInfinity(particle.Life);
            float part = endless ? 0 : (float)(particle.Age / particle.Life);
            // Half the drawn width, since the brush gets half sizes. Grow is the factor reached at
            // the end of life: size 2, Grow 3 and half a life give 2 * 2 / 2 = 2.
            float size = particle.Size * scale * (1 + (emitter.Grow - 1) * part) / 2;
            if (emitter.Pulse > 0)
                size *= 1 + emitter.Pulse * MathF.Sin((float)((particle.Age * emitter.Beat + particle.Turn) % 1) * MathF.Tau); // the turn also shifts the pulse, so that pictures don't pulsate in step
            // In and Out are shares of the lifetime, but an endless picture has no such share, so
            // its In counts seconds.
            float fadeIn = emitter.In > 0 ? (endless ? (float)particle.Age : part) / emitter.In : 1, fadeOut = emitter.Out > 0 ? (1 - part) / emitter.Out : 1;
            var colour = emitter.Fade is { } end ? Colour.Lerp(particle.Colour, end, part) : particle.Colour;
            colour = colour.Times(tint);
            colour = colour.Fade(colour.A / 255f * MathF.Min(MathF.Min(fadeIn, fadeOut), 1));
            if (colour.A == 0 || size <= 0)
                continue;
            var place = emitter.Follows ? Vector3.Transform(particle.Place, world) : particle.Place;
            var half = new Vector2(size, size * emitter.Tall);
            // The remainder is taken in double before the cast, so the angle of a very old picture
            // stays precise.
            float turn = (float)((particle.Turn + particle.Spin * particle.Age) % 360) * Degree;
            switch (emitter.Shape)
            {
                case EffectShape.Facing:
                    brush.Facing(emitter.Picture, place, half, turn, colour, emitter.Covers);
                    break;
                case EffectShape.Flat:
                    brush.Flat(emitter.Picture, place, half, turn, colour, emitter.Covers);
                    break;
                case EffectShape.Upright:
                    brush.Upright(emitter.Picture, place, half, colour, emitter.Covers);
                    break;
                case EffectShape.Streak:
                    // The tiny upward part gives a resting picture a direction, because
                    // normalizing a zero vector yields NaN.
                    var way = Vector3.Normalize(particle.Velocity + new Vector3(0, 1e-4f, 0)) * half.Y;
                    brush.Streak(emitter.Picture, place - way, place + way, half.X, colour, emitter.Covers);
                    break;
                case EffectShape.Arc:
                    Arc(brush, world, place, size, part, colour);
                    break;
            }
        }
    }

    // A crescent: its head runs ahead, its tail follows, and it is thickest near the head.
    void Arc(EffectBrush brush, in Matrix4x4 world, Vector3 middle, float radius, float part, Colour colour)
    {
        const int Steps = 24;
        const float HeadTime = .25f, TailTime = .4f; // shares of the lifetime after which the head arrives and the tail starts
        // With a sweep from 0 to 120 degrees, at .7 of the lifetime the head has long arrived at
        // 120, while the tail is halfway through its time and, squared, at 30.
        float ahead = MathF.Sin(MathF.Min(1, part / HeadTime) * MathF.PI / 2), behind = Math.Clamp((part - TailTime) / (1 - TailTime), 0, 1);
        float from = emitter.Sweep.From + (emitter.Sweep.To - emitter.Sweep.From) * behind * behind, to = emitter.Sweep.From + (emitter.Sweep.To - emitter.Sweep.From) * ahead;
        // Normalized, because the radius already contains the scale.
        var x = Vector3.Normalize(new(world.M11, world.M12, world.M13));
        var y = Vector3.Normalize(new(world.M21, world.M22, world.M23));
        float thick = radius * (1 - emitter.Inner);
        for (int i = 0; i < Steps; i++)
        {
            var (inner, outer, light) = Edge(i / (float)Steps);
            var (nextInner, nextOuter, nextLight) = Edge((i + 1) / (float)Steps);
            brush.Band(inner, outer, nextOuter, nextInner, colour with { A = 0 }, Fade(light), Fade(nextLight), emitter.Covers);
        }

        Colour Fade(float light) => colour.Fade(colour.A / 255f * light);

        (Vector3 Inner, Vector3 Outer, float Light) Edge(float at)
        {
            var (sin, cos) = MathF.SinCos((from + (to - from) * at) * Degree);
            var way = x * cos + y * sin;
            // Zero at both ends and widest, about .77, at two thirds of the way to the head.
            float width = MathF.Pow(at, .7f) * MathF.Pow(MathF.Max(0, 1 - at), .35f) * 1.5f;
            return (brush.MoveNearer(middle + way * (radius - thick * width)), brush.MoveNearer(middle + way * radius), MathF.Pow(at, 1.2f));
        }
    }

    // Simulates one lifetime in advance, so that an endless effect looks as if it had always been there.
    void Prewarm(in Matrix4x4 world, Dice dice)
    {
        for (float passed = 0; passed < emitter.Life.To; passed += 1 / emitter.Rate)
        {
            Move(1 / emitter.Rate);
            Emit(world, dice);
        }
    }

    void Move(float seconds)
    {
        // Closes the gaps of expired pictures in place. kept never exceeds i, so no unread entry
        // is overwritten, and the order stays.
        int kept = 0;
        for (int i = 0; i < _count; i++)
        {
            var particle = _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;
            // Without the lower limit of 0, strong drag in a long step would reverse the motion:
            // drag 5 over .25 seconds gives 1 - 1.25.
            particle.Velocity = particle.Velocity * MathF.Max(0, 1 - emitter.Drag * seconds) - new Vector3(0, emitter.Fall * seconds, 0);
            particle.Place += particle.Velocity * seconds;
            _particles[kept++] = particle;
        }
        _count = kept;
    }

    void Emit(in Matrix4x4 world, Dice dice)
    {
        if (_count == _particles.Length)
            return;
        var scattered = new Vector3(dice.Between(-1, 1), dice.Between(-1, 1), dice.Between(-1, 1));
        // A vector this close to zero has no usable direction, so up is taken instead.
        var way = scattered.LengthSquared() > 1e-6f ? Vector3.Normalize(scattered) : Vector3.UnitY;
        var particle = new Particle
        {
            Place = emitter.At + emitter.Area * new Vector3(dice.Between(-1, 1), dice.Between(-1, 1), dice.Between(-1, 1)),
            Velocity = way * emitter.Speed.Pick(dice) + emitter.Drift,
            Life = emitter.Life.Pick(dice),
            Size = emitter.Size.Pick(dice),
            Turn = emitter.Turn.Pick(dice),
            Spin = emitter.Spin.Pick(dice),
            Colour = emitter.Colours[dice.Whole(0, emitter.Colours.Length)],
        };
        if (!emitter.Follows)
        {
            // The velocity is scaled but not rotated, so Drift keeps its world direction however
            // the node is turned.
            float scale = world.Scale();
            (particle.Place, particle.Velocity, particle.Size) = (Vector3.Transform(particle.Place, world), particle.Velocity * scale, particle.Size * scale);
        }
        _particles[_count++] = particle;
    }
}
