using System.Globalization;

namespace Gloamhold;

// Screenshots that the player takes.
public sealed partial class GameApplication
{
    /// <summary>The file for a picture of the next frame; null if none is wanted. The host writes it, and then calls <see cref="OnScreenShot"/>.</summary>
    public string? ScreenShot { get; private set; }

    public void SaveScreenShot()
    {
        string name = DateTime.Now.ToString("'gloamhold_'yyyy-MM-dd_HH_mm_ss'.png'", CultureInfo.InvariantCulture);
        string folder = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify); // the folder may be missing, and is created with the picture
        ScreenShot = Path.Combine(folder, name);
    }

    public void OnScreenShot(bool kept)
    {
        Windows.HintText(kept ? $"{Texts["1254"]}({ScreenShot})" : "990003", bad: !kept);
        ScreenShot = null;
    }
}
