using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The matrices of all parts of a dressed model, from the part's space to the model's.</summary>
sealed class Pose(Model model)
{
    const float MaxSwing = 60, MaxSwingLag = .1f; // the largest swing in degrees, and the lag in seconds that allows it. Parts with less lag, such as hair, swing less, so that the head stays covered
    const float BeatSeconds = 1.5f;
    const float SwingOfRise = 160, SwingOfStride = 70; // degrees that lagging parts swing for each unit that the body moves up or ahead

    readonly IReadOnlyList<Part> _parts = model.Parts;
    readonly Matrix4x4[] _places = [.. model.Parts.Select(part => part.AtRest)];
    readonly bool _hasLaggingParts = model.Parts.Any(part => part.Lag > 0);
    readonly Vector3[] _totalAngles = new Vector3[model.Parts.Count]; // the angles of each part, with those of its parents
    readonly Vector3[] _delayedAngles = new Vector3[model.Parts.Count]; // the angles of the parents, as far as a lagging part follows them
    float _time;
    bool _hasPose;

    public ReadOnlySpan<Matrix4x4> Places => _places;

    /// <param name="moves">The animator's channel values. Parts beyond the end belong to worn items, which no clip moves.</param>
    /// <param name="seconds">The time since the last call.</param>
    public void Set(ReadOnlySpan<float> moves, float seconds)
    {
        _time = (_time + seconds) % BeatSeconds;
        float beat = MathF.Sin(_time * MathF.Tau / BeatSeconds);
        for (int i = 0; i < _places.Length; i++)
        {
            var part = _parts[i];
            int at = i * Moves.ChannelCount;
            var move = at < moves.Length ? moves.Slice(at, Moves.ChannelCount) : default;
            var turn = move.IsEmpty ? default : new Vector3(move[0], move[1], move[2]);
            turn.Y += part.Beat * beat;
            if (_hasLaggingParts)
                turn += GetLagAngles(i, part, turn, move, seconds);
            var place = part.Local;
            if (!move.IsEmpty && move[(int)Channel.Squash..] is not [1, 1, 1])
                place = Stretch(move) * Rotations.Matrix(turn) * place;
            else if (turn != Vector3.Zero)
                place = Rotations.Matrix(turn) * place;
            if (!move.IsEmpty)
                place.Translation += new Vector3(move[(int)Channel.Side], move[(int)Channel.Up], move[(int)Channel.Forward]);
            _places[i] = i == 0 ? place : place * _places[part.Parent];
        }
        _hasPose = true;
    }

    static Matrix4x4 Stretch(ReadOnlySpan<float> move)
    {
        float squash = move[(int)Channel.Squash], big = move[(int)Channel.Big], wide = big / MathF.Sqrt(MathF.Max(.05f, squash));
        return Matrix4x4.CreateScale(wide, big * squash * move[(int)Channel.Tall], wide);
    }

    /// <summary>Returns the angles by which a part is still behind its parents.</summary>
    Vector3 GetLagAngles(int partIndex, Part part, Vector3 turn, ReadOnlySpan<float> move, float seconds)
    {
        var parentAngles = partIndex == 0 ? default : _totalAngles[part.Parent];
        _totalAngles[partIndex] = parentAngles + turn;
        if (!move.IsEmpty)
            _totalAngles[partIndex].X -= move[(int)Channel.Up] * SwingOfRise + move[(int)Channel.Forward] * SwingOfStride;
        if (part.Lag <= 0)
            return default;
        _delayedAngles[partIndex] = _hasPose ? Vector3.Lerp(parentAngles, _delayedAngles[partIndex], MathF.Exp(-seconds / part.Lag)) : parentAngles;
        float loose = MathF.Min(1, part.Lag / MaxSwingLag), most = MaxSwing * loose * loose;
        return Vector3.Clamp(_delayedAngles[partIndex] - parentAngles, new(-most), new(most));
    }
}
