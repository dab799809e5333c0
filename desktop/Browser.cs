using System.ComponentModel;
using System.Diagnostics;

namespace Gloamhold.Desktop;

/// <summary>Shows pages of the web in the player's own browser.</summary>
static class Browser
{
    public static void Open(Uri page)
    {
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
        }
        catch (Win32Exception fault)
        {
            Log.Warn($"No browser could be opened: {fault.Message}");
            uiManager.Instance.HintText("990003", bad: true); // "That did not work."
        }
    }
}
