using System.Text.Json.Nodes;
using Gloamhold.Server;

namespace Gloamhold.Bench;

/// <summary>Creates the hero whom the balance expects on a layer, with the possessions of a rival at that depth.</summary>
static class TypicalHero
{
    const string BuildKey = "basedata";

    public static Player Create(int layer)
    {
        var newcomer = new Player();
        newcomer.Create(null);
        newcomer._uMaxMapLevel.data = (uint)layer;
        var save = Json.ParseObject(newcomer.PackToJsonData(bSynch: false));
        var build = Json.ParseObject(RivalBuild.Of(new((uint)layer, Name: "", Face: 1, Frame: 22, Level: 1, Vip: 0, Layer: (uint)layer, Power: 0, GearLayer: layer)))[BuildKey]!.DeepClone();
        build["dicRide"] = null; // the balance doesn't count on rides
        save[BuildKey] = build;

        var hero = new Player();
        hero.Create(save.Write());
        if (build["artifact"] is { } worn) // a hero's artifacts are saved apart from his build, so this one wasn't read
        {
            var artifact = new Artifact();
            artifact.UnpackFromJsonData(worn);
            hero.MountArtifact(artifact);
            hero._uArtifactInsIDParam.data = artifact._insID + 1; // or the next artifact would get the same id and replace this one
        }
        hero.CalaculatePlayerAttr();
        hero.ResetPackageOpenFlag(true);
        return hero;
    }

    /// <summary>Gives a hero the mines for his layer: all veins above it, workers in each mine, and some hours of metal.</summary>
    public static void GiveMines(Player hero, int layer, BalanceModel model)
    {
        int level = 1;
        while (level < CommonDefine._maxMineMaxLevel && model["mineLayer", level] <= layer)
            level++;
        foreach (var mine in hero.Mines)
        {
            uint[] veins = [.. Enumerable.Range(1, layer - 1).Select(static layer => (uint)layer).Where(layer => new MapLevelConfig(layer).Mine == mine.Type)];
            long miners = Math.Min(veins.Length * DataManager.Instance().GetGameConfig()._nPerMineWokerNumber.data, DataManager.Instance().GetGameConfig()._mineEmpolyWorkerMax.data / hero.Mines.Length);
            mine.UnpackFromJsonData(new JsonArray([.. new[] { level, 0, miners, mine.GetValue(), 0, 0, 0, 0, veins.Length }.Concat(veins.Select(static vein => (long)vein)).Select(static value => JsonValue.Create(value.ToString()))])); // as in a save: level, end of the upgrade, miners, store, times, veins
            if (mine.Type != eMineType.eMineGold)
                mine.AddValue(mine.GetHourly() * Math.Max(1, layer / 20));
        }
    }
}
