namespace Gloamhold.Tests;

[Collection("game")]
public class DataFolderTests
{
    [Fact]
    public void One_game_at_a_time_has_the_folder()
    {
        DataFolder.Path = Directory.CreateTempSubdirectory("gloamhold-").FullName; // the claim holds it until the program ends
        Assert.True(DataFolder.Claim());
        Assert.False(DataFolder.Claim());
    }
}
