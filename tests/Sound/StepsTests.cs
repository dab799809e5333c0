/*
 * Checks that each sound of running, of the hero's feet or of a ride, lasts a whole number of
 * rounds of its model's RUN clip, so that both can repeat without drifting apart.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public class StepsTests
{
    [Fact]
    public void The_sounds_of_steps_are_as_long_as_the_clips_of_running()
    {
        using var game = new RealGame();
        var models = new ModelLibrary(GameAssets.All);
        var feet = GameAssets.All.Names.Select(static name => Path.GetFileNameWithoutExtension(name)).Where(static name => name.Split('-')[0] == "run").Select(static name => (name, "hero")).ToArray();
        Assert.True(feet.Length > 10); // for the town's grass and the floor of each region
        foreach (var (sound, model) in game.Data._dicRideData.Values.Select(static ride => (ride._audio, ride._prefab[0])).Concat(feet))
        {
            float rounds = Qoa.Length(GameAssets.All.Bytes($"{sound}.qoa")) / (Qoa.SampleRate * models[model].Clips["RUN"].Length);
            // A sound of 1.6 seconds for a clip of .8 gives 2 rounds and passes; 1.2 seconds would
            // give 1.5. The first condition rejects an empty sound, which would round to 0.
            Assert.True(rounds > .99f && MathF.Abs(rounds - MathF.Round(rounds)) < .001f, $"{sound} lasts {rounds} rounds of {model}");
        }
    }
}
