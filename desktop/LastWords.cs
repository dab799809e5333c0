namespace Gloamhold.Desktop;

/// <summary>What the program says when it can't begin or go on: in the player's language, if the game's data file can be read.</summary>
static class LastWords
{
    /// <param name="text">The text's id, or the sentence itself.</param>
    /// <param name="detail">What the text has a place for.</param>
    /// <param name="inWindow">Whoever clicked on the game sees no console.</param>
    public static void Say(string text, string detail, bool inWindow)
    {
        Assets? assets = null;
        try
        {
            assets = Program.OpenAssets();
            text = new Texts(assets.Text("texts.csv") ?? "") { Language = Spoken() }.Find(text) ?? text;
        }
        catch (BundleDamaged)
        {
        }
        text = Texts.Fill(text, detail);
        Console.Error.WriteLine(text);
        if (inWindow)
            Notice.Show(text, assets is null ? null : Fonts.Load(assets.Bytes));
        assets?.Dispose();
    }

    static Language Spoken()
    {
        try
        {
            return new DeviceSettings(new(DataFolder.File("preferences.json"))).Language;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) // there is no data folder
        {
            return SystemLanguage.Find();
        }
    }
}
