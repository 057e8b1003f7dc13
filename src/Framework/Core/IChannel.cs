namespace Quillmoor;

/// <summary>The platform functions that the framework needs.</summary>
public interface IChannel
{
    static IChannel Current => GameRun.Current.FindSingle<IChannel>() ?? throw new InvalidOperationException("The channel has not been started.");

    static bool IsRelease => Current.GetBuildType() == AppBuildType.Release;

    /// <summary>Returns the device language with its region, if it has one: "pt-BR".</summary>
    string? GetLang();

    /// <summary>Returns the device language without its region: "pt".</summary>
    string? GetLangCode();

    AppBuildType GetBuildType();

    string? EncryptedString(string name, string text, string key);

    string? DecryptedString(string name, string text, string key);
}
