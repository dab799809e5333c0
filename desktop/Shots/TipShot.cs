using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>A question over the merchant's window, and a hint line.</summary>
sealed class TipShot : ILaidOut
{
    readonly Widget _price = null!;
    readonly CheckBox _noTips = null!;

    public void OnLaidOut()
    {
        _price.Text = "50";
        _noTips.On = true;
    }
}
