namespace Gloamhold;

/// <summary>Loads in the background what this layer and the next one will show, so that no frame waits when a monster appears or a fight begins.</summary>
static class Foresight
{
    public static void Prepare(Scene scene, WorldLibrary library, uint layer)
    {
        var data = DataManager.Instance();
        scene.RunInBackground(() =>
        {
            for (uint coming = Math.Max(1, layer); coming <= Math.Min(layer + 1, data.GetGameConfig()._maxMapLevel); coming++)
            {
                foreach (string monster in data._arrMonsterData.Where(monster => MonsterId.LayerOf(monster._id) == coming).Select(static monster => monster._prefab).Distinct())
                {
                    library.Models.Bake(monster, coarse: true); // for the layer
                    library.Models.Bake(monster); // for fights
                }
                var biome = library.Biomes[new MapLevelConfig(coming).Biome];
                foreach (string thing in biome.BlockModels.ModelNames)
                    library.Models.Bake(thing, biome.ModelTint, coarse: true);
                FightGround.Of(library, biome.Name);
            }
            ArenaGround.Of(library); // for the duels at the way down
        });
    }
}
