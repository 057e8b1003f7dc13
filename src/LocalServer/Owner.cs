namespace Quillmoor.LocalServer;

/// <summary>The player on whose computer the server runs. Only a game that knows the key gets this player's account.</summary>
/// <param name="Key">The secret that the game sends as its aid.</param>
/// <param name="Uid">Null before the first login, or if the game has lost it.</param>
public sealed record Owner(string Key, string? Uid)
{
    /// <summary>Creates the owner. Returns null if there is no key, because every program could then open the account.</summary>
    public static Owner? Of((string? Key, string? Uid) player) => player.Key == null ? null : new(player.Key, player.Uid);
}
