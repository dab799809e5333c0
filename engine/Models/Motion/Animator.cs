using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Plays the clips of a figure. A state is the name of a clip. However long a frame is, a clip's events are raised once in each pass and in order,
/// and the end of a clip that doesn't loop is raised once.
/// </summary>
public sealed class Animator
{
    const float MaxFadeSeconds = .08f, FadeShare = .1f; // seconds, or this share of a clip if that is shorter: a blow must start at once
    const string FirstState = "IDLE";

    readonly Jolt _jolt = new();

    float[] _moves = [], _fadeStart = []; // the values of each part's channels (its turns, offsets and sizes) now, and at the start of a fade
    byte[] _keyCursors = [];
    IReadOnlyDictionary<string, Clip> _clips = new Dictionary<string, Clip>();
    Clip? _clip;
    string _lastLoop = FirstState;
    string? _triggeredState;
    float _clipSpeed = 1, _fadeProgress = 1;
    int _nextEvent, _passes, _startCount;
    bool _hasEnded, _isSampled;

    /// <summary>Raised with the name of the state when a clip that doesn't loop has reached its end.</summary>
    public event Action<string>? Ended;

    internal event Action<ClipEvent>? EventReached;

    public string State { get; private set; } = "";

    /// <summary>The clip that plays now; null if the model has none.</summary>
    public Clip? Clip => _clip;

    /// <summary>The position in the clip, in seconds.</summary>
    public float Time { get; private set; }

    /// <summary>The share of the clip that has been played: 1 at its end. A loop adds 1 with each pass.</summary>
    public float Progress => _clip is null ? 1 : _passes + Time / _clip.Length;

    /// <summary>The seconds until this pass of the clip ends, at a <see cref="Speed"/> of 1.</summary>
    public float SecondsLeft => _clip is null ? 0 : (_clip.Length - Time) / _clipSpeed;

    /// <summary>The speed of all clips: 1 is normal, 0 freezes the figure.</summary>
    public float Speed { get; set; } = 1;

    public bool Has(string state) => _clips.ContainsKey(state);

    /// <summary>Returns the length of a state's clip in seconds; 0 if there is none.</summary>
    public float Length(string state) => Find(state)?.Length ?? 0;

    /// <summary>Starts a state with the next frame. A loop that is already playing goes on. If this is called several times, the last state counts.</summary>
    /// <returns>False if the model has no such state; then nothing changes.</returns>
    public bool Trigger(string state)
    {
        if (!Has(state))
            return false;
        _triggeredState = state;
        return true;
    }

    /// <summary>Plays a state at once and from its start, even if it is already playing.</summary>
    /// <param name="within">The length of one pass in seconds, such as the time between two attacks; 0 for the clip's own length.</param>
    public bool Play(string state, float within = 0)
    {
        if (Find(state) is not { } clip)
            return false;
        _triggeredState = null;
        Start(state, clip, within);
        return true;
    }

    /// <summary>Jumps to a position in the clip, from 0 (start) to 1 (end), without raising the events before it.</summary>
    public void Jump(float part)
    {
        if (_clip is null)
            return;
        Time = Math.Clamp(part, 0, 1) * _clip.Length;
        for (_nextEvent = 0; _nextEvent < _clip.Events.Count && _clip.Events[_nextEvent].Time < Time;)
            _nextEvent++;
        (_isSampled, _fadeProgress) = (false, 1);
    }

    /// <summary>Freezes the drawn pose for a moment, as after a hard blow, and then lets it catch up. Time, states and events go on meanwhile.</summary>
    public void Hold(float seconds)
    {
        _jolt.Hold(seconds, Sample());
        _isSampled = false; // this is called in the middle of a step, whose rest still changes the pose
    }

    /// <summary>Jolts the drawn figure, whatever clip it plays: moves it by an offset and squashes it by a share of its height. It soon swings back.</summary>
    public void Throw(Vector3 way, float squash) => _jolt.Throw(way, squash);

    /// <summary>Changes to the clips of a model. The current state starts again if the model has it, otherwise the idle state or the first loop.</summary>
    internal void SetModel(Model model)
    {
        _clips = model.Clips;
        _moves = new float[model.Parts.Count * Moves.ChannelCount];
        _fadeStart = new float[_moves.Length];
        _jolt.Reset(_moves.Length);
        Moves.ResetAll(_moves);
        (_clip, _triggeredState, _isSampled) = (null, null, true);
        if (!Play(State) && !Play(FirstState) && _clips.Values.FirstOrDefault(clip => clip.Loops) is { } loop)
            Play(loop.Name);
        _fadeProgress = 1;
    }

    /// <summary>Advances the time from event to event, so that an event that changes speed or state does so at exactly the right moment.</summary>
    internal void Step(float seconds)
    {
        _isSampled = false;
        _jolt.Step(seconds);
        if (_triggeredState is { } wanted && Find(wanted) is { } clip)
        {
            _triggeredState = null;
            if (clip != _clip || !clip.Loops)
                Start(wanted, clip, within: 0);
        }
        _fadeProgress = MathF.Min(1, _fadeProgress + seconds * Speed / MathF.Min(MaxFadeSeconds, (_clip?.Length ?? 0) * FadeShare));
        while (_clip is { } playing)
        {
            bool hasEvent = _nextEvent < playing.Events.Count;
            float nextTime = hasEvent ? playing.Events[_nextEvent].Time : playing.Length, rate = Speed * _clipSpeed;
            if (nextTime > Time)
            {
                if (seconds * rate < nextTime - Time)
                {
                    Time += seconds * rate;
                    return;
                }
                seconds -= (nextTime - Time) / rate;
                Time = nextTime;
            }
            if (hasEvent)
            {
                _nextEvent++;
                EventReached?.Invoke(playing.Events[_nextEvent - 1]);
            }
            else if (_hasEnded)
                return;
            else
                Finish(playing);
        }
    }

    /// <summary>Returns the channel values to draw now, including the effect of a blow.</summary>
    internal ReadOnlySpan<float> GetDrawnMoves() => _jolt.ApplyTo(Sample());

    /// <summary>Returns the channel values of all parts from the clip alone.</summary>
    internal ReadOnlySpan<float> Sample()
    {
        if (_isSampled)
            return _moves;
        _isSampled = true;
        Moves.ResetAll(_moves);
        if (_clip is null)
            return _moves;
        for (int i = 0; i < _clip.Tracks.Length; i++)
            _moves[_clip.Tracks[i].Target] = _clip.Tracks[i].At(Time, ref _keyCursors[i]);
        if (_fadeProgress < 1)
            for (int i = 0; i < _moves.Length; i++)
                _moves[i] = _fadeStart[i] + (_moves[i] - _fadeStart[i]) * _fadeProgress;
        return _moves;
    }

    void Finish(Clip clip)
    {
        if (clip.Loops)
        {
            (Time, _nextEvent) = (0, 0);
            _passes++;
            return;
        }
        _hasEnded = true;
        int startsBefore = _startCount;
        Ended?.Invoke(State);
        if (startsBefore == _startCount && !clip.Holds) // no listener has started another clip
            Play(_lastLoop);
    }

    void Start(string state, Clip clip, float within)
    {
        Sample().CopyTo(_fadeStart);
        (_clip, State, _hasEnded, _isSampled) = (clip, state, false, false);
        (Time, _fadeProgress, _nextEvent, _passes) = (0, 0, 0, 0);
        _clipSpeed = within > 0 ? clip.Length / within : 1;
        _startCount++;
        if (_keyCursors.Length < clip.Tracks.Length)
            _keyCursors = new byte[clip.Tracks.Length];
        Array.Clear(_keyCursors);
        if (clip.Loops)
            _lastLoop = state;
    }

    Clip? Find(string state) => _clips.GetValueOrDefault(state);
}
