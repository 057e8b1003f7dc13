namespace Quillmoor;

/// <summary>Streams what a web request gets into a file, which it makes anew.</summary>
public sealed class FileDownloadHandler(string filePath) : IDownloadHandler
{
    private readonly FileStream file = File.Create(filePath);
    private long expected = -1;
    private long received;

    public void OnContentLength(long length) => expected = length;

    public bool OnData(byte[] data, int dataLength)
    {
        if (data.Length == 0)
            return false;
        received += dataLength;
        file.Write(data, 0, dataLength);
        return true;
    }

    /// <summary>0 to 1; 0 until the length is known.</summary>
    public float GetDownloadProgress() => expected <= 0 ? 0 : (float)received / expected;

    public void OnComplete() => file.Dispose();
}
