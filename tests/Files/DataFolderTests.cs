namespace Gloamhold.Tests;

public class DataFolderTests
{
    [Fact]
    public void One_game_at_a_time_has_the_folder()
    {
        DataFolder.Claim();
        Assert.False(DataFolder.Claim());
    }
}
