using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Shows a monster as the windows of all challenges do.</summary>
static class FoeLook
{
    /// <param name="size">How much of the picture the bare model fills.</param>
    /// <param name="shared">All fight him together: a bar tells his health.</param>
    public static void Show(MonsterData monster, CameraPicture view, float size, Widget name, ListView lines, bool shared = false)
    {
        if (view.Figure?.Model != monster._prefab)
            view.Show(GameApplication.Instance.Library.Models, monster._prefab, size);
        name.Text = monster.getName();
        lines.Show(monster._attr, except: shared ? [eRoleAttr.eRAMpVal, eRoleAttr.eRAHpVal] : [eRoleAttr.eRAMpVal]); // it never runs out of magic
    }
}
