namespace Quillmoor.Engine;

/// <summary>The services that a game needs from the computer. There is one implementation with a window and one without.</summary>
public interface IGameHost
{
    double Seconds { get; }

    DateTimeOffset UtcNow { get; }

    TimeZoneInfo Zone { get; }

    /// <summary>Size of the window's content in pixels.</summary>
    SKSizeI ScreenSize { get; }

    /// <summary>Current resolution of the display.</summary>
    DisplayMode Display { get; }

    /// <summary>Resolutions that the display supports.</summary>
    IEnumerable<DisplayMode> DisplayModes { get; }

    bool IsFullScreen { get; set; }

    /// <summary>Name of the graphics card or of the software renderer. Empty without a window.</summary>
    string GraphicsCard { get; }

    /// <summary>Graphics API with its version: "OpenGL ES 3.2".</summary>
    string GraphicsInterface { get; }

    /// <summary>True if the game does not use the graphics card because its driver has crashed earlier starts.</summary>
    bool IsGraphicsCardBlocked { get; }

    void RetryGraphicsCard();

    /// <summary>The system's language, such as "pt_BR".</summary>
    string Language { get; }

    string Clipboard { get; set; }

    /// <summary>Starts or ends text input. <paramref name="area"/> is the position of the text field, for the windows of input methods.</summary>
    void SetTextInput(bool on, SKRect area);

    void SetCursor(CursorKind kind);

    /// <summary>Opens a web page in the browser. Returns false for other addresses than http and https.</summary>
    bool OpenAddress(string address);

    void WriteLog(LogEntry entry);

    bool CanVibrate => false;

    /// <summary>Vibrates the device. Uses the default pattern if <paramref name="kind"/> is null.</summary>
    void Vibrate(HapticType? kind) { }
}

/// <summary>A resolution in pixels with its refresh rate.</summary>
public readonly record struct DisplayMode(int Width, int Height, float RefreshRate);

public enum HapticType
{
    Selection = 0,
    Success = 1,
    Warning = 2,
    Failure = 3,
    LightImpact = 4,
    MediumImpact = 5,
    HeavyImpact = 6,
    None = 7,
}

public enum CursorKind
{
    Arrow,
    Hand,
    Text,
}
