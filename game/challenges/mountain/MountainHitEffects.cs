using System.Numerics;

namespace Gloamhold;

/// <summary>Shows hits on the mountain: rubble falls. Whenever he has lost another piece of his health, a landslide follows and the ground shakes harder.</summary>
public sealed class MountainHitEffects(IRole mountain) : Component
{
    const float EffectInterval = .12f; // seconds
    const float LightShake = .35f, HeavyShake = 1.5f;
    const int HealthPieces = 600;
    const float LandslideHeight = 1.7f;

    long _hp = mountain.GetHp();
    float _wait;

    protected override void OnFrame()
    {
        _wait -= Scene.Clock.Delta;
        long now = mountain.GetHp(), piece = Math.Max(1, mountain.GetMaxHp() / HealthPieces);
        if (now >= _hp || _wait > 0 || now == 0)
            return;
        bool losesPiece = now / piece < _hp / piece;
        (_hp, _wait) = (now, EffectInterval);
        var game = GameApplication.Instance;
        game.Library.Effects.Play("rubble", Node.Find(IRole.ChestNode) ?? Node);
        game.Sound.Effects.Play("mountain-struck", Node.WorldPosition);
        game.ShakeCamera(losesPiece ? HeavyShake : LightShake);
        if (!losesPiece)
            return;
        game.Library.Effects.Play("landslide", Node, new Vector3(0, LandslideHeight, 0));
        game.Sound.Effects.Play("mountain-breaks", Node.WorldPosition);
    }
}
