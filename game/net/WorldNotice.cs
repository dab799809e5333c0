namespace Gloamhold;

/// <summary>A notice from a server with many players.</summary>
/// <param name="Title">The title of a message; empty for the other kinds, as is <paramref name="Text"/>.</param>
/// <param name="SecondsUntilStart">The seconds until the announced event begins; 0 if it has begun.</param>
public sealed record WorldNotice(WorldNotice.Kinds Kind, string Title = "", string Text = "", int SecondsUntilStart = 0)
{
    public enum Kinds
    {
        Message,

        /// <summary>The server has another copy of the hero, which has got further.</summary>
        NewerCopy,

        /// <summary>The player was logged out, because the hero is now played elsewhere.</summary>
        LoggedOut,
    }
}
