namespace Quillmoor;

/// <summary>Writes a download to a file. An existing file is overwritten.</summary>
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

    /// <summary>Returns the progress from 0 to 1, or 0 if the length is unknown.</summary>
    public float GetDownloadProgress() => expected <= 0 ? 0 : (float)received / expected;

    public void OnComplete() => file.Dispose();
}
