namespace Gloamhold.Tests;

public class StepsTests
{
    [Fact]
    public void What_runs_is_heard_when_its_feet_land()
    {
        using var game = new RealGame();
        var models = new ModelLibrary(GameAssets.All);
        var feet = GameAssets.All.Names.Where(static name => name.StartsWith("run") && name.EndsWith(".qoa")).Select(static name => (name[..^".qoa".Length], "hero"));
        foreach (var (sound, model) in game.Data._dicRideData.Values.Select(static ride => (ride._audio, ride._prefab[0])).Concat(feet))
        {
            float rounds = Qoa.Length(GameAssets.All.Bytes($"{sound}.qoa")) / (Qoa.Rate * models[model].Clips["RUN"].Length);
            Assert.True(rounds > .99f && MathF.Abs(rounds - MathF.Round(rounds)) < .001f, $"{sound} lasts {rounds} rounds of {model}");
        }
    }
}
