using System.Numerics;

namespace Gloamhold;

/// <summary>Draws a small health bar above each of several foes. A boss has a panel of his own.</summary>
public sealed class HeadBars : Component, IWidgetPainter
{
    const float BarWidth = 84, BarHeight = 15, SpaceAboveHead = .12f, Highest = 1150;

    public void Paint(Pen pen, in Brush brush)
    {
        if (GameApplication.Instance.Run?.Fight is not { Monsters.Count: > 1 } fight || WorldCameraOf(Scene) is not { } eye)
            return;
        for (int i = 0; i < fight.Monsters.Count; i++)
            if (fight.Monsters[i] is { IsBoss: false } monster && monster.GetHp() > 0 && monster.GetTransform() is { Gone: false } body)
            {
                var point = eye.ToScreen(body.WorldPosition + new Vector3(0, monster.GetColliderBoxY() * 1.25f + SpaceAboveHead, 0));
                var place = ((Widget)Node).Canvas.ToScreen(new(point.X - BarWidth / 2, MathF.Min(Highest, point.Y), BarWidth, BarHeight));
                pen.Skin("bar", place, Colour.White, size: .6f);
                pen.Skin("bar-hp", place, Colour.White, size: .6f, fill: (float)monster.GetHpRate());
            }
    }

    public bool Touches(Vector2 point) => false;

    /// <summary>Returns the camera through which the player sees the world now; null if there is none.</summary>
    public static Camera? WorldCameraOf(Scene scene)
    {
        for (int i = scene.Cameras.Count - 1; i >= 0; i--)
            if (scene.Cameras[i] is { IsPreview: false } camera)
                return camera;
        return null;
    }
}
