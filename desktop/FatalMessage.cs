namespace Gloamhold.Desktop;

/// <summary>Shows why the program can't start or go on, in the player's language if the game's data file can be read.</summary>
static class FatalMessage
{
    /// <param name="text">The id of a text, or the text itself.</param>
    /// <param name="detail">The value for the text's placeholder.</param>
    /// <param name="inWindow">True to show a window too, because a player who has clicked on the game's icon sees no console.</param>
    public static void Show(string text, string detail, bool inWindow)
    {
        Assets? assets = null;
        try
        {
            assets = Program.OpenAssets();
            text = new Texts(assets.Text("texts.csv") ?? "") { Language = FindLanguage() }.Find(text) ?? text;
        }
        catch (BundleDamaged)
        {
        }
        text = Texts.Fill(text, detail);
        Console.Error.WriteLine(text);
        if (inWindow)
            MessageWindow.Show(text, assets is null ? null : Fonts.Load(assets.Bytes));
        assets?.Dispose();
    }

    static Language FindLanguage()
    {
        try
        {
            return new DeviceSettings(new(DataFolder.File("preferences.json"))).Language;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) // the data folder can't be used
        {
            return SystemLanguage.Find();
        }
    }
}
