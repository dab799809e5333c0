namespace Gloamhold;

static class Buttons
{
    /// <summary>Lets a button be clicked, or shows it grey.</summary>
    public static void Allow(this Button button, bool can) => (button.Enabled, button.Grey) = (can, !can);
}
