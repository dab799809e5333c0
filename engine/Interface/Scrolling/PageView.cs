using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A scroll view that comes to rest on whole pages: its content is a row of things as wide as the view.</summary>
public sealed class PageView : ScrollView
{
    const float Flick = 300; // units a second: a quick pull turns the page, however short it was

    int _reported;

    public PageView(string name, Node parent) : base(name, parent) => Sideways = true;

    /// <summary>The page in view, counted from 0. Setting it shows that one at once.</summary>
    public int Page
    {
        get => (int)MathF.Round(Scrolled / Size.X);
        set => Scrolled = value * Size.X;
    }

    public int Pages => (int)MathF.Round(Range / Size.X) + 1;

    /// <summary>Told when another page is the one in view.</summary>
    public Action<int>? PageChanged { get; set; }

    /// <summary>Turns to a page smoothly.</summary>
    public void Turn(int page) => Glide(page * Size.X);

    internal override void Reveal(Widget thing) => Turn((int)((Scrolled + thing.Box.Centre.X - Box.X) / Size.X));

    protected internal override void OnDragEnded(Vector2 speed)
    {
        float page = Scrolled / Size.X;
        base.OnDragEnded(default);
        Turn(speed.X < -Flick ? (int)MathF.Floor(page) + 1 : speed.X > Flick ? (int)MathF.Ceiling(page) - 1 : (int)MathF.Round(page));
    }

    protected override void OnMoved()
    {
        base.OnMoved();
        if (Page == _reported)
            return;
        _reported = Page;
        PageChanged?.Invoke(_reported);
    }
}
