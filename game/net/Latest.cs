namespace Gloamhold;

/// <summary>Answers can overtake each other. What was asked before something that is answered already tells nothing new.</summary>
public sealed class Latest
{
    int _asked, _answered;

    /// <returns>The number of a new question.</returns>
    public int Ask() => ++_asked;

    /// <summary>A question is answered.</summary>
    public bool IsNews(int question)
    {
        if (question < _answered)
            return false;
        _answered = question;
        return true;
    }
}
