namespace System.Runtime.CompilerServices;

/// <summary>Records need this type. It is missing in .NET Standard 2.0, the target of source generators.</summary>
internal static class IsExternalInit;
