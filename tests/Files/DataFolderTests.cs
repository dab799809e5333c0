namespace Gloamhold.Tests;

[Collection("game")]
public class DataFolderTests
{
    [Fact]
    public void One_game_at_a_time_has_the_folder()
    {
        string folder = DataFolder.Path = Directory.CreateTempSubdirectory("gloamhold-").FullName;
        Assert.True(DataFolder.TryLock());
        Assert.False(DataFolder.TryLock());
        if (!OperatingSystem.IsWindows()) // Windows keeps the locked file until the program ends
            Directory.Delete(folder, recursive: true);
    }
}
