namespace Quillmoor.Engine;

/// <summary>What a game needs from the machine it runs on. A window and a headless run each have one.</summary>
public interface IGameHost
{
    /// <summary>Seconds since the program's start.</summary>
    double Seconds { get; }

    DateTimeOffset UtcNow { get; }

    TimeZoneInfo Zone { get; }

    /// <summary>The drawable area in pixels.</summary>
    SKSizeI ScreenSize { get; }

    /// <summary>What the display shows now, whatever the window's size.</summary>
    DisplayMode Display { get; }

    /// <summary>All that the display can show.</summary>
    IEnumerable<DisplayMode> DisplayModes { get; }

    bool IsFullScreen { get; set; }

    /// <summary>What draws the picture; empty without a window.</summary>
    string GraphicsCard { get; }

    /// <summary>How it is spoken to, with the version: "OpenGL ES 3.2".</summary>
    string GraphicsInterface { get; }

    /// <summary>True if the game does not use the graphics card because its driver has crashed earlier starts.</summary>
    bool IsGraphicsCardBlocked => false;

    void RetryGraphicsCard() { }

    /// <summary>The player's language as the system tells it, such as "pt_BR".</summary>
    string Language { get; }

    string Clipboard { get; set; }

    /// <summary>Shows or ends text input for a field that lies at the given place of the screen.</summary>
    void SetTextInput(bool on, SKRect area);

    void SetCursor(CursorKind kind);

    /// <summary>Opens a web page in the system's browser. Only http and https addresses are opened.</summary>
    bool OpenAddress(string address);

    void WriteLog(LogEntry entry);

    /// <summary>A desktop has nothing that moves.</summary>
    bool CanVibrate => false;

    /// <summary>Lets the device be felt, in a kind of its own or in its plain way.</summary>
    void Vibrate(HapticType? kind) { }
}

/// <summary>A resolution of a display in pixels, and how often a second it shows a new picture.</summary>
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
