namespace Gloamhold.Tests;

static class Models
{
    /// <param name="text">The contents of a model file. The palette has red, blue and pink.</param>
    public static ModelLibrary Read(string text)
    {
        var assets = new Assets();
        assets.Put("colours.palette", "red ff0000 blue 0000ff pink ff8080"u8.ToArray());
        foreach (var model in ModelText.Read("test.txt", text, fault => Assert.Fail(fault.ToString())))
            assets.Put(model.Name + ".model", System.Text.Encoding.UTF8.GetBytes(model.Text));
        return new(assets);
    }
}
