namespace Gloamhold;

static class Buttons
{
    /// <summary>Enables a button, or disables it and shows it grey.</summary>
    public static void EnableIf(this Button button, bool can) => (button.Enabled, button.Grey) = (can, !can);
}
