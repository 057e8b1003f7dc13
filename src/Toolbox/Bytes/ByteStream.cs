using System.Runtime.InteropServices;
using System.Text;

namespace Quillmoor;

/// <summary>A memory stream for little-endian values. Read them in the order in which they were written. Bytes beyond the end are read as 0.</summary>
public sealed class ByteStream : MemoryStream
{
    public ByteStream()
    {
    }

    /// <summary>Uses an existing buffer, which cannot grow.</summary>
    public ByteStream(byte[] buffer) : base(buffer)
    {
    }

    public void WriteBytes(params ReadOnlySpan<byte[]> arrays)
    {
        foreach (var array in arrays)
            Write(array);
    }

    public void WriteInt16(short value) => WriteValue(value);

    public short ReadInt16() => ReadValue<short>();

    public void WriteUInt16(ushort value) => WriteValue(value);

    public ushort ReadUInt16() => ReadValue<ushort>();

    public void WriteInt32(int value) => WriteValue(value);

    public int ReadInt32() => ReadValue<int>();

    public void WriteUInt32(uint value) => WriteValue(value);

    public uint ReadUInt32() => ReadValue<uint>();

    public void WriteInt64(long value) => WriteValue(value);

    public long ReadInt64() => ReadValue<long>();

    public void WriteUInt64(ulong value) => WriteValue(value);

    public ulong ReadUInt64() => ReadValue<ulong>();

    public void WriteFloat(float value) => WriteValue(value);

    public float ReadFloat() => ReadValue<float>();

    public void WriteDouble(double value) => WriteValue(value);

    public double ReadDouble() => ReadValue<double>();

    public void WriteBool(bool value) => WriteByte(value ? (byte)1 : (byte)0);

    public bool ReadBool() => ReadByte() == 1;

    /// <summary>Writes the length as two bytes, then the text in UTF-8.</summary>
    public void WriteString(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        if (bytes.Length > ushort.MaxValue)
            throw new InvalidCastException("String out of range");
        WriteUInt16((ushort)bytes.Length);
        Write(bytes);
    }

    public string ReadString()
    {
        var bytes = new byte[ReadUInt16()];
        _ = Read(bytes);
        return Encoding.UTF8.GetString(bytes);
    }

    private void WriteValue<T>(T value) where T : unmanaged => Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    private T ReadValue<T>() where T : unmanaged
    {
        T value = default;
        _ = Read(MemoryMarshal.AsBytes(new Span<T>(ref value)));
        return value;
    }
}
