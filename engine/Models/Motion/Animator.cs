using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Plays the clips of one figure. A state is a clip's name. However long a frame is, a clip's calls come once a pass and in order,
/// and the end of a clip that does not loop is told once.
/// </summary>
public sealed class Animator
{
    const float LongestFade = .08f, FadeShare = .1f; // seconds, and of a clip's length: a hit must come at once
    const string FirstState = "IDLE";

    readonly Jolt _jolt = new();

    float[] _moves = [], _before = []; // how all parts are moved now, and where a fade began
    byte[] _cursors = [];
    IReadOnlyDictionary<string, Clip> _clips = new Dictionary<string, Clip>();
    Clip? _clip;
    string _home = FirstState; // the last state that looped
    string? _wanted;
    float _pace = 1, _fade = 1;
    int _called, _passes, _plays;
    bool _over, _fresh;

    /// <summary>A clip that does not loop came to its end, by itself; the state is told.</summary>
    public event Action<string>? Ended;

    /// <summary>What the clips call.</summary>
    internal event Action<ClipEvent>? Called;

    public string State { get; private set; } = "";

    /// <summary>The clip that shows the state, with its length and whether it loops.</summary>
    public Clip? Clip => _clip;

    /// <summary>Seconds into the clip.</summary>
    public float Time { get; private set; }

    /// <summary>How much of the clip has passed: 1 at its end. A loop goes on counting.</summary>
    public float Progress => _clip is null ? 1 : _passes + Time / _clip.Length;

    /// <summary>Seconds until this pass of the clip ends.</summary>
    public float Left => _clip is null ? 0 : (_clip.Length - Time) / _pace;

    /// <summary>1 is the speed that the clips were made for, 0 freezes.</summary>
    public float Speed { get; set; } = 1;

    public bool Has(string state) => _clips.ContainsKey(state);

    /// <summary>The seconds that a state's clip takes at its own speed.</summary>
    public float Length(string state) => Find(state)?.Length ?? 0;

    /// <summary>Asks for a state from the next frame on. One that loops and already runs goes on; the last one asked for wins.</summary>
    /// <returns>False if the model has no such state; then nothing changes.</returns>
    public bool Trigger(string state)
    {
        if (!Has(state))
            return false;
        _wanted = state;
        return true;
    }

    /// <summary>Plays a state at once and from its start, also if it is running.</summary>
    /// <param name="within">The seconds that one pass shall take, such as the time between two attacks; 0 is the clip's own length.</param>
    public bool Play(string state, float within = 0)
    {
        if (Find(state) is not { } clip)
            return false;
        _wanted = null;
        Start(state, clip, within);
        return true;
    }

    /// <summary>Jumps to a part of the clip, from 0 to 1, without the calls before it.</summary>
    public void Jump(float part)
    {
        if (_clip is null)
            return;
        Time = Math.Clamp(part, 0, 1) * _clip.Length;
        for (_called = 0; _called < _clip.Events.Count && _clip.Events[_called].Time < Time;)
            _called++;
        (_fresh, _fade) = (false, 1);
    }

    /// <summary>Lets the picture stand still for a moment, as a hard blow does, and then catch up. Time, states and calls go on meanwhile.</summary>
    public void Hold(float seconds)
    {
        _jolt.Hold(seconds, Sample());
        _fresh = false; // a blow comes in the middle of a step
    }

    /// <summary>Throws the figure out of its place, in the picture only, whatever clip it plays: by so much aside, up and ahead, and squashed by a share. It soon swings back.</summary>
    public void Throw(Vector3 way, float squash) => _jolt.Throw(way, squash);

    /// <summary>Takes over the clips of a model. What runs starts anew if the model knows it, else its first loop runs.</summary>
    internal void Use(Model model)
    {
        _clips = model.Clips;
        _moves = new float[model.Parts.Count * Moves.Channels];
        _before = new float[_moves.Length];
        _jolt.Fit(_moves.Length);
        Moves.Rest(_moves);
        (_clip, _wanted, _fresh) = (null, null, true);
        if (!Play(State) && !Play(FirstState) && _clips.Values.FirstOrDefault(clip => clip.Loops) is { } loop)
            Play(loop.Name);
        _fade = 1;
    }

    /// <summary>Lets time pass, from one call to the next, so that a call that changes speed or state does so at its very moment.</summary>
    internal void Step(float seconds)
    {
        _fresh = false;
        _jolt.Step(seconds);
        if (_wanted is { } wanted && Find(wanted) is { } clip)
        {
            _wanted = null;
            if (clip != _clip || !clip.Loops)
                Start(wanted, clip, within: 0);
        }
        _fade = MathF.Min(1, _fade + seconds * Speed / MathF.Min(LongestFade, (_clip?.Length ?? 0) * FadeShare));
        while (_clip is { } playing)
        {
            bool calls = _called < playing.Events.Count;
            float next = calls ? playing.Events[_called].Time : playing.Length, rate = Speed * _pace;
            if (next > Time)
            {
                if (seconds * rate < next - Time)
                {
                    Time += seconds * rate;
                    return;
                }
                seconds -= (next - Time) / rate;
                Time = next;
            }
            if (calls)
            {
                _called++;
                Called?.Invoke(playing.Events[_called - 1]);
            }
            else if (_over)
                return;
            else
                Finish(playing);
        }
    }

    /// <summary>How all parts of the model are drawn at this moment.</summary>
    internal ReadOnlySpan<float> Draw() => _jolt.On(Sample());

    /// <summary>How its clip moves them.</summary>
    internal ReadOnlySpan<float> Sample()
    {
        if (_fresh)
            return _moves;
        _fresh = true;
        Moves.Rest(_moves);
        if (_clip is null)
            return _moves;
        for (int i = 0; i < _clip.Tracks.Length; i++)
            _moves[_clip.Tracks[i].Target] = _clip.Tracks[i].At(Time, ref _cursors[i]);
        if (_fade < 1)
            for (int i = 0; i < _moves.Length; i++)
                _moves[i] = _before[i] + (_moves[i] - _before[i]) * _fade;
        return _moves;
    }

    void Finish(Clip clip)
    {
        if (clip.Loops)
        {
            (Time, _called) = (0, 0);
            _passes++;
            return;
        }
        _over = true;
        int plays = _plays;
        Ended?.Invoke(State);
        if (plays == _plays && !clip.Holds)
            Play(_home);
    }

    void Start(string state, Clip clip, float within)
    {
        Sample().CopyTo(_before);
        (_clip, State, _over, _fresh) = (clip, state, false, false);
        (Time, _fade, _called, _passes) = (0, 0, 0, 0);
        _pace = within > 0 ? clip.Length / within : 1;
        _plays++;
        if (_cursors.Length < clip.Tracks.Length)
            _cursors = new byte[clip.Tracks.Length];
        Array.Clear(_cursors);
        if (clip.Loops)
            _home = state;
    }

    Clip? Find(string state) => _clips.GetValueOrDefault(state);
}
