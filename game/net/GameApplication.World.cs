namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Raised when the server sends a notice.</summary>
    public Action<WorldNotice>? NoticeReceived { get; set; }

    /// <summary>Raised when the sealed land has given the hero something.</summary>
    public Action<CItemInfo[]>? SealedLandGave { get; set; }
}
