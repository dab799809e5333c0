namespace Gloamhold.Tests;

[Collection("game")]
public class DataFolderTests
{
    [Fact]
    public void One_game_at_a_time_has_the_folder()
    {
        DataFolder.Path = Directory.CreateTempSubdirectory("gloamhold-").FullName; // stays after the test, because the claim locks it until the program ends
        Assert.True(DataFolder.TryLock());
        Assert.False(DataFolder.TryLock());
    }
}
