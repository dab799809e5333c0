namespace Gloamhold.Engine;

/// <summary>A text that counts real seconds down, also while the game is paused or the widget is hidden.</summary>
public sealed class Countdown(string name, Node parent) : Widget(name, parent)
{
    const string DaysAndHours = "@daysAndHours"; // the text for what takes longer than a day

    double _end;
    int _written = -1;

    /// <summary>Seconds that are left. Setting it starts the countdown anew.</summary>
    public double Remaining
    {
        get => Math.Max(0, _end - Scene.Clock.RealNow);
        set
        {
            _end = Scene.Clock.RealNow + value;
            _written = -1;
            Canvas.Move(this);
            WriteTime();
        }
    }

    /// <summary>The text around the time, which stands at "{0}"; a text id is read in the player's language.</summary>
    public string Sentence { get; set; } = "{0}";

    public Action? Ended { get; set; }

    /// <summary>Seconds as the player reads them: "02:05", "03:41:08" or "2 d 3 h".</summary>
    string Read(int seconds)
    {
        var time = TimeSpan.FromSeconds(seconds);
        return time.Days > 0 && Canvas.Texts.Find(DaysAndHours) is { } days ? Texts.Fill(days, time.Days, time.Hours)
            : time.ToString(time.Days > 0 ? @"d\:hh\:mm\:ss" : time.Hours > 0 ? @"hh\:mm\:ss" : @"mm\:ss");
    }

    protected internal override bool OnMotion(float seconds)
    {
        WriteTime();
        if (Remaining > 0)
            return true;
        Ended?.Invoke();
        return Remaining > 0; // the handler may have started it anew
    }

    protected override void OnLanguageChanged()
    {
        _written = -1;
        if (_end > 0)
            WriteTime();
    }

    void WriteTime()
    {
        int left = (int)Math.Ceiling(Remaining);
        if (left == _written)
            return;
        _written = left;
        Write(Texts.Fill(Canvas.Texts.Find(Sentence) ?? Sentence, Read(left)));
    }
}
