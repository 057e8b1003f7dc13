namespace Quillmoor;

/// <summary>Where a screen stands; higher ones lie above lower ones.</summary>
public enum UILayer
{
    None = -1,
    Background = 0,
    Bottom = 1,
    Normal = 2,
    Top = 3,
    FullScreen = 4,
    Popup = 5,
    Highest = 6,
    Animation = 7,
    Tips = 8,
    Loading = 9,
    System = 10,
}

public enum UIKind
{
    Panel = 0,
    Window = 1,
}

/// <summary>A note for the game; the framework does not read it.</summary>
public enum UIType
{
    NormalUI = 0,
    FullScreenUI = 1,
    ConfirmationUI = 2,
}
