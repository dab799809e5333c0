using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>Where the world's shaders find their textures.</summary>
static class TextureSlots
{
    public const int Poses = 1, Layer = 2, Atlas = 3; // 0 is Raylib's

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
