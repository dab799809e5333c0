using System.Globalization;

namespace Gloamhold;

// Pictures that the player takes of his game.
public sealed partial class GameApplication
{
    /// <summary>Whoever draws the game writes its next frame into this file, and tells <see cref="OnScreenShot"/> how that went. Null while no picture is wanted.</summary>
    public string? ScreenShot { get; private set; }

    public void SaveScreenShot()
    {
        string name = DateTime.Now.ToString("'gloamhold_'yyyy-MM-dd_HH_mm_ss'.png'", CultureInfo.InvariantCulture);
        string folder = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify); // it is made with the picture
        ScreenShot = Path.Combine(folder, name);
    }

    public void OnScreenShot(bool kept)
    {
        Windows.HintText(kept ? $"{Texts["1254"]}({ScreenShot})" : "990003", bad: !kept);
        ScreenShot = null;
    }
}
