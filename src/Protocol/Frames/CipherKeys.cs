namespace Quillmoor.Protocol;

/// <summary>Keys for encrypted frames and texts. Both sides need the same ones.</summary>
public sealed record CipherKeys(
    string AesKey = "Kp3vRw8LmQ2xTn6Y",
    string AesIv = "Hd5sJf9GbZ1cVe4U",
    string PackageName = "com.quillmoor.two")
{
    public static readonly CipherKeys Default = new();
}
