namespace System.Runtime.CompilerServices;

/// <summary>Records need this type, which the generator's framework lacks.</summary>
internal static class IsExternalInit;
