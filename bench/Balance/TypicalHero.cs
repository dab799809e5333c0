using Gloamhold.Engine;
using Gloamhold.Server;

namespace Gloamhold.Bench;

/// <summary>Makes the hero whom the balance expects on a layer: a real one, who owns what a rival of that depth owns.</summary>
static class TypicalHero
{
    const string Build = "basedata";

    public static Player Make(int layer)
    {
        var newcomer = new Player();
        newcomer.Create(null);
        newcomer._uMaxMapLevel.data = (uint)layer;
        var save = Json.ParseObject(newcomer.PackToJsonData(false));
        var build = Json.ParseObject(RivalBuild.Of(new((uint)layer, "", 1, 22, 1, 0, (uint)layer, 0, layer)))[Build]!.DeepClone();
        save[Build] = build;

        var hero = new Player();
        hero.Create(save.Write());
        if (build["artifact"] is { } worn) // a hero has his own in a box
        {
            var artifact = new Artifact();
            artifact.UnpackFromJsonData(worn);
            hero.MountArtifact(artifact);
        }
        hero.CalaculatePlayerAttr();
        hero.ResetPackageOpenFlag(true);
        return hero;
    }
}
