namespace Quillmoor;

/// <summary>The layers of the stage, from back to front.</summary>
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

/// <summary>Information for the game. The framework does not use it.</summary>
public enum UIType
{
    NormalUI = 0,
    FullScreenUI = 1,
    ConfirmationUI = 2,
}
