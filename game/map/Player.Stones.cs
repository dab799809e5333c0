namespace Gloamhold;

// Stones that only work on a layer, outside a fight. Each method returns whether the stone did anything.
public sealed partial class Player
{
    Expedition? RunOutsideFight => GetHp() > 0 && GameApplication.Instance.Run is { Fight: null } run ? run : null;

    public bool RandomTransport() => RunOutsideFight is { } run && (run.Map.RandomTransport(run.At) || Refuse("@nowhereToWander"));

    public bool TransportNearEnter()
    {
        RunOutsideFight?.Map.TransportNearEnter();
        return RunOutsideFight is not null;
    }

    public bool FollowStone() => RunOutsideFight is { } run && (run.Map.FollowStone(this, run.At) || Refuse("1047"));

    static bool Refuse(string why)
    {
        GameApplication.Instance.Windows.HintText(why, bad: true);
        return false;
    }
}
