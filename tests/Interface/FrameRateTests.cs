namespace Gloamhold.Tests;

public class FrameRateTests
{
    [Theory]
    [InlineData(60, 60, 30, false)]
    [InlineData(15, 15, 30, true)]
    [InlineData(15, 15, 1, false)] // a single sample is not enough
    [InlineData(25, 25, 2, true)]
    [InlineData(15, 60, 30, false)] // slow for only half of the time
    [InlineData(2, 2, 60, true)] // frames as long as this count if they follow each other
    public void Only_a_machine_that_is_slow_most_of_the_time_counts_as_slow(int rate, int laterRate, int seconds, bool low)
    {
        var frames = new FrameRate();
        for (int i = 0; i < seconds * rate / 2; i++)
            frames.Count(1f / rate, onLayer: true);
        for (int i = 0; i < seconds * laterRate / 2; i++)
            frames.Count(1f / laterRate, onLayer: true);
        Assert.Equal(low, frames.IsLow);
    }
}
