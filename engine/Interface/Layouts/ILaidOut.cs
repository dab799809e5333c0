namespace Gloamhold.Engine;

/// <summary>A class behind a window that is called when its fields are filled.</summary>
public interface ILaidOut
{
    /// <summary>Called when all fields are filled and the window is about to show, and again when its layout file has changed.</summary>
    void OnLaidOut();
}
