namespace Quillmoor;

/// <summary>What the framework asks of the platform's channel.</summary>
public interface IChannel
{
    static IChannel Current => GameRun.Current.FindSingle<IChannel>() ?? throw new InvalidOperationException("The channel is not started.");

    /// <summary>The build is for players.</summary>
    static bool IsRelease => Current.GetBuildType() == AppBuildType.Release;

    /// <summary>The device's language, with its region if it has one.</summary>
    string? GetLang();

    /// <summary>The language without its region: "pt" of "pt-BR".</summary>
    string? GetLangCode();

    /// <summary>Whom the build is for: players get a release.</summary>
    AppBuildType GetBuildType();

    string? EncryptedString(string name, string text, string key);

    string? DecryptedString(string name, string text, string key);
}
