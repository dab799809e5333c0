namespace Gloamhold.Engine;

/// <summary>Code behind a window that wants to know when its fields are filled.</summary>
public interface ILaidOut
{
    /// <summary>All fields are filled, and the window is about to show. Called again whenever its layout file changed while the game runs.</summary>
    void OnLaidOut();
}
