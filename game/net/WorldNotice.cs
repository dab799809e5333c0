namespace Gloamhold;

/// <summary>What a world of many players may have to say to one of them in place of news.</summary>
/// <param name="Title">Of a message, as is <paramref name="Text"/>.</param>
/// <param name="Left">Seconds until what the message tells of begins; 0 if it has.</param>
public sealed record WorldNotice(WorldNotice.Kinds Kind, string Title = "", string Text = "", int Left = 0)
{
    public enum Kinds
    {
        Message,

        /// <summary>The world has another copy of him, who has come further.</summary>
        OtherCopy,

        /// <summary>He is played elsewhere now.</summary>
        SentAway,
    }
}
