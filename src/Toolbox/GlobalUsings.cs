global using System.Collections;
global using System.Globalization;
global using System.Numerics;
global using Quillmoor.Engine;
global using Quillmoor.Protocol;
global using SkiaSharp;
