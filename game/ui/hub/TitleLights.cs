using System.Numerics;

namespace Gloamhold;

/// <summary>Lights that roll down the stairs of the tower below the town: golden at the top, blue at the foot.</summary>
sealed class TitleLights(WorldLibrary library) : Component
{
    const int Lights = 9;
    const float RollSpeed = .022f; // the share of the stairs that a light rolls in a second

    static readonly Vector3 _stepToMiddle = new(0, .45f, 0); // from a step to the middle of a light
    static readonly Colour _day = Colour.Of(0xffc860), _gloam = Colour.Of(0x3a8cff);

    readonly Effect[] _lights = new Effect[Lights];

    protected override void OnCreated()
    {
        for (int i = 0; i < Lights; i++)
            _lights[i] = library.Effects.Play("daylight", Node);
        Roll();
    }

    protected override void OnFrame() => Roll();

    void Roll()
    {
        for (int i = 0; i < Lights; i++)
        {
            float part = (float)((Scene.Clock.RealNow * RollSpeed + i / (double)Lights) % 1);
            _lights[i].Node.Position = TitleTower.StairAt(part) + _stepToMiddle;
            _lights[i].Tint = Colour.Lerp(_day, _gloam, MathF.Min(1, part * 1.6f)).Fade(MathF.Min(1, (1 - part) * 5));
        }
    }
}
