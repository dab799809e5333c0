using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>The texture slots that the world's shaders use.</summary>
static class TextureSlots
{
    public const int Poses = 1, Layer = 2, Atlas = 3; // slot 0 belongs to Raylib

    public static void Bind(int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
    }

    public static void Release()
    {
        for (int slot = Atlas; slot >= 0; slot--)
        {
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.DisableTexture();
        }
    }
}
