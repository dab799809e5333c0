namespace Gloamhold.Engine;

/// <summary>A text that counts down in real time, also while the game is paused or the widget is hidden.</summary>
public sealed class Countdown(string name, Node parent) : Widget(name, parent)
{
    const string DaysAndHours = "@daysAndHours"; // the text for a day or more

    double _end;
    int _shownSeconds = -1;

    /// <summary>The seconds that are left. Setting them restarts the countdown.</summary>
    public double Remaining
    {
        get => Math.Max(0, _end - Scene.Clock.RealNow);
        set
        {
            _end = Scene.Clock.RealNow + value;
            _shownSeconds = -1;
            Canvas.StartMotion(this);
            WriteTime();
        }
    }

    /// <summary>The text around the time, or its id. The time replaces "{0}" in it.</summary>
    public string Sentence { get; set; } = "{0}";

    public Action? Ended { get; set; }

    /// <summary>Returns the time as text: "02:05", "03:41:08" or "2 d 3 h".</summary>
    string FormatTime(int seconds)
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
        return Remaining > 0; // the handler may have restarted the countdown
    }

    protected override void OnLanguageChanged()
    {
        _shownSeconds = -1;
        if (_end > 0)
            WriteTime();
    }

    void WriteTime()
    {
        int left = (int)Math.Ceiling(Remaining);
        if (left == _shownSeconds)
            return;
        _shownSeconds = left;
        Write(Texts.Fill(Canvas.Texts.Find(Sentence) ?? Sentence, FormatTime(left)));
    }
}
