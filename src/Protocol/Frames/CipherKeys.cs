namespace Quillmoor.Protocol;

/// <summary>The settings that both ends of a connection, and whoever wrote a stored text, have in common.</summary>
public sealed record CipherKeys(
    string AesKey = "Kp3vRw8LmQ2xTn6Y",
    string AesIv = "Hd5sJf9GbZ1cVe4U",
    string PackageName = "com.quillmoor.two")
{
    public static readonly CipherKeys Default = new();
}
