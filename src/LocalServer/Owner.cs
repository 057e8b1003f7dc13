namespace Quillmoor.LocalServer;

/// <summary>The player on whose computer the server runs. Only a game that knows the key gets this player's account.</summary>
/// <param name="Key">The secret that the game sends as its aid.</param>
/// <param name="Uid">Null before the first login, or if the game has lost it.</param>
public sealed record Owner(string Key, string? Uid)
{
    /// <summary>Returns null without a key, because the account would be open to every program.</summary>
    public static Owner? Of((string? Key, string? Uid) player) => player.Key == null ? null : new(player.Key, player.Uid);
}
