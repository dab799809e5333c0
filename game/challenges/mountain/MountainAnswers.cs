using System.Numerics;

namespace Gloamhold;

/// <summary>Shows blows against a mountain: rubble falls, and for each lost piece of his health a landslide comes down and the ground shakes harder.</summary>
public sealed class MountainAnswers(IRole mountain) : Component
{
    const float Rest = .12f; // seconds
    const float Slight = .35f, Heavy = 1.5f;
    const int Pieces = 600;
    const float Top = 1.7f;

    long _hp = mountain.GetHp();
    float _wait;

    protected override void OnFrame()
    {
        _wait -= Scene.Clock.Delta;
        long now = mountain.GetHp(), piece = Math.Max(1, mountain.GetMaxHp() / Pieces);
        if (now >= _hp || _wait > 0 || now == 0)
            return;
        bool breaks = now / piece < _hp / piece;
        (_hp, _wait) = (now, Rest);
        var game = GameApplication.Instance;
        game.Library.Effects.Play("rubble", Node.Find(IRole.Front) ?? Node);
        game.Sound.Effects.Play("mountain-struck", Node.WorldPosition);
        game.ShakeCamera(breaks ? Heavy : Slight);
        if (!breaks)
            return;
        game.Library.Effects.Play("landslide", Node, new Vector3(0, Top, 0));
        game.Sound.Effects.Play("mountain-breaks", Node.WorldPosition);
    }
}
