namespace Gloamhold;

/// <summary>The smithy, with a door to each of Berta's workbenches.</summary>
[Window(eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiBlacksmith : uiGameWnd
{
    const uint FirstGreetingText = 2001030, GreetingCount = 10;
    const float EmptyFrameHeight = 156, DoorHeight = 122;
    const float DoorDelay = .04f, PopTime = .1f;

    readonly Widget _frame = null!, _says = null!, _doors = null!;

    public override void Refresh()
    {
        int doors = 0;
        foreach (var door in _doors.Children.Cast<Widget>())
        {
            doors += door.Active ? 1 : 0;
            Door.StyleCard(door, door.Get<Door>()!.IsOpen);
        }
        _frame.Height = EmptyFrameHeight + doors * DoorHeight;
    }

    public override void Show()
    {
        base.Show();
        Hero.TidyStorage(); // moves gear that had no room before into the storage, where the smith can work on it
        _says.TextId = (FirstGreetingText + (uint)Game.GetRandom().Whole(0, (int)GreetingCount)).ToString();
        int shown = 0;
        foreach (var door in _doors.Children.Where(static door => door.Active))
        {
            door.Scale = new(.5f);
            door.ScaleTo(1, PopTime).Ease(Ease.OutSine).Delay(shown++ * DoorDelay).Real().JumpIfHidden();
        }
    }
}
