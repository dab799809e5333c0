namespace Gloamhold.Tests;

/// <summary>Checks that hold for all windows at once.</summary>
public class WindowTests
{
    [Fact]
    public void No_text_leaves_its_box_in_any_language()
    {
        var assets = GameAssets.Open();
        var texts = new Texts(assets.Text("texts.csv")!);
        var hand = new Hand(assets, texts);
        var faults = new List<string>();
        foreach (string name in assets.Names.Where(name => name.StartsWith("interface/") && name.EndsWith(".xml") && !name.EndsWith("common.xml")))
        {
            var window = hand.Canvas.Layouts.Open(Path.GetFileNameWithoutExtension(name));
            foreach (var language in Enum.GetValues<Language>())
            {
                texts.Language = language;
                Check(window);
            }
            window.DestroyNow();
        }
        Assert.Empty(faults);

        void Check(Widget widget)
        {
            if (!widget.Active)
                return;
            if (widget.Text.Length > 0 && !widget.TextRun.Fits)
                faults.Add($"{texts.Language}: \"{widget.Text}\" in {widget.Path}");
            foreach (var child in widget.Children)
                Check((Widget)child);
        }
    }
}
