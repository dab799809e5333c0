/*
 * Fills a task list with fixed examples that cover the four kinds of row Show tells apart.
 * OnLaidOut sets the activity bar and the chests, then gives the list a callback through which
 * Show turns one entry of _tasks into a row. The letter in Kind decides which parts of a row are
 * visible or dimmed, while Has and Needs only feed its bar. The widget fields are used without a
 * null check, so they must be set before OnLaidOut runs.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>Tasks: what can be claimed stands first, what is done last.</summary>
sealed class TasksShot : ILaidOut
{
    /// <summary>
    /// Rows appear in this order: 'c' can be claimed, 'g' is unfinished, 'l' is locked, 'd' is
    /// done.
    /// </summary>
    static readonly (string Text, string Icon, int Level, int Has, int Needs, char Kind)[] _tasks =
    [
        ("920076", "skull", 1, 30, 30, 'c'), ("920082", "house", 1, 1, 1, 'c'), ("920078", "strengthen", 2, 1, 3, 'g'), ("920077", "chest2", 2, 3, 5, 'g'),
        ("920079", "arena", 3, 0, 1, 'g'), ("920080", "wheel", 7, 0, 1, 'l'), ("920081", "coin", 0, 10, 10, 'd'), ("920077", "chest1", 0, 5, 5, 'd'),
    ];

    readonly ProgressBar _activity = null!;
    readonly Widget[] _chests = null!;
    readonly ListView _lines = null!;

    public void OnLaidOut()
    {
        _activity.Jump(.5f);
        for (int i = 0; i < _chests.Length; i++)
        {
            _chests[i]["txt"].Text = (20 * (i + 1)).ToString();
            _chests[i]["done"].Active = i == 0;
            _chests[i]["new"].Active = i == 1;
            _chests[i]["icon"].Alpha = i == 0 ? .55f : 1;
        }
        _lines.FillCell = (index, cell) => Show(cell, _tasks[index]);
        _lines.Count = _tasks.Length;
    }

    static void Show(Widget line, (string Text, string Icon, int Level, int Has, int Needs, char Kind) task)
    {
        line["title"].TextId = task.Text;
        line["prize/txt"].Text = "+10";
        var slot = line.Get<Slot>("slot");
        (slot.Level, slot.Picture) = (task.Level, task.Icon);
        var bar = (ProgressBar)line["bar"];
        // Without the cast, whole numbers would divide to 0; 3 of 5 gives .6. Needs must not be 0.
        bar.Jump((float)task.Has / task.Needs);
        bar.Text = $"{task.Has}/{task.Needs}";
        var act = line.Get<Button>("act");
        act.Active = task.Kind is 'c' or 'g';
        line["glow"].Active = task.Kind == 'c';
        if (task.Kind == 'g')
        {
            act.Skin = "blue";
            act.Children.OfType<Widget>().First().TextId = "920084";
        }
        line["done"].Active = task.Kind == 'd';
        line["lock"].Active = task.Kind == 'l';
        if (task.Kind == 'l')
            line["lock"].TextId = "920085";
        if (task.Kind is 'd' or 'l')
            line.Skin = "carddim";
        slot.Grey = task.Kind is 'd' or 'l';
    }
}
