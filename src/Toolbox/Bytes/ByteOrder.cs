using System.Buffers.Binary;

namespace Quillmoor;

/// <summary>Converts numbers between the computer's byte order and network byte order.</summary>
public static class ByteOrder
{
    public static short HostToNetwork(short value) => BitConverter.IsLittleEndian ? BinaryPrimitives.ReverseEndianness(value) : value;

    public static int HostToNetwork(int value) => BitConverter.IsLittleEndian ? BinaryPrimitives.ReverseEndianness(value) : value;

    public static long HostToNetwork(long value) => BitConverter.IsLittleEndian ? BinaryPrimitives.ReverseEndianness(value) : value;

    public static short NetworkToHost(short value) => HostToNetwork(value);

    public static int NetworkToHost(int value) => HostToNetwork(value);

    public static uint NetworkToHost(uint value) => (uint)HostToNetwork((int)value);

    public static long NetworkToHost(long value) => HostToNetwork(value);

    /// <summary>Reverses the bytes in place on little-endian computers.</summary>
    public static void HostToNetwork(byte[] bytes)
    {
        if (BitConverter.IsLittleEndian)
            Array.Reverse(bytes);
    }

    public static void NetworkToHost(byte[] bytes) => HostToNetwork(bytes);
}
