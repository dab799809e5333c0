namespace Gloamhold.Tests;

public class DataFolderTests
{
    [Fact]
    public void One_game_at_a_time_has_the_folder() => Assert.Equal((true, false), (DataFolder.Claim(), DataFolder.Claim()));
}
