/*
 * Groups the content files by bundle and zips each group. The constructor decides once which
 * bundle each file belongs to, and Pack then reads the files, adds a manifest of dependencies and
 * a list of digests, and writes the result in two forms: single bundles for the server, one
 * archive plus texture paks for the program. Sorted names and a fixed entry time keep the bytes
 * equal from run to run.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Xml.Linq;

namespace Quillmoor.ContentPacker;

/// <summary>Packs the built content into bundles. The same content always gives the same bytes, so that an update contains only changed files.</summary>
public sealed class BundlePacker
{
    private const string OtherFolders = AssetFolders.Module;
    /// <summary>
    /// A zip entry stores a time, and the real one would change the digest of unchanged content.
    /// The format cannot store years before 1980.
    /// </summary>
    private static readonly DateTimeOffset AnyTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly string content;
    private readonly string platform;
    private readonly ILookup<string, string> bundles;
    /// <summary>
    /// From the path without extension, as layouts write it, to the name of the bundle.
    /// </summary>
    private readonly Dictionary<string, string> bundleOfAsset = [];

    public BundlePacker(string content, string platform)
    {
        (this.content, this.platform) = (content, platform);
        // Paths that start with one of these are not packed again. Files directly in the content
        // folder have no slash in their path and are left out too.
        string[] left = [BundleFiles.Folder + '/', BundleFiles.PakFolder, BundleFiles.PakTextureFolder];
        var files = Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/'))
            .Where(file => file.Contains('/') && !left.Any(file.StartsWith))
            .Order(StringComparer.Ordinal)
            .ToList();
        // Files that differ only in their extension share one asset name, and therefore one
        // bundle.
        foreach (var file in files)
            bundleOfAsset[AssetOf(file)] = BundleOf(AssetOf(file));
        // Needs the finished dictionary above. The lookup keeps the sorted order of the files
        // within a bundle.
        bundles = files.ToLookup(file => bundleOfAsset[AssetOf(file)]);
    }

    /// <summary>Writes a folder for a web server, and one with the bundles that can be shipped with the program.</summary>
    public void Pack(string output, string version)
    {
        var (server, program) = (Path.Combine(output, "server"), Path.Combine(output, "program"));
        // Removes bundles of an earlier run that no longer exist. Anything else in these two
        // folders is lost as well.
        foreach (var folder in new[] { server, program }.Where(Directory.Exists))
            Directory.Delete(folder, recursive: true);

        var written = new SortedDictionary<string, byte[]>(StringComparer.Ordinal);
        foreach (var bundle in bundles)
            written[bundle.Key] = Zip(bundle.Select(file => (file, File.ReadAllBytes(Path.Combine(content, file)))));
        // The manifest is a bundle named after the platform. It must be added before the list is
        // built, so that the list covers it.
        written[platform] = Zip([(BundleFiles.Manifest + ".json", Json(Manifest()))]);
        var list = string.Join('\n', written.Select(static bundle => $"{bundle.Key}={Digest(bundle.Value)}={bundle.Value.Length}"));
        // Added last, because the list cannot contain its own digest.
        written[BundleFiles.List] = Encoding.UTF8.GetBytes(list);

        foreach (var (name, bytes) in written)
            Write(Path.Combine(server, BundleFiles.Folder, platform, name), bytes);
        // The archive holds the finished bundles, so it is a zip of zips, with the list and the
        // manifest among them.
        var archive = Zip(written.Select(bundle => ($"{BundleFiles.Folder}/{platform}/{bundle.Key}", bundle.Value)));
        Write(Path.Combine(program, BundleFiles.Archive), archive);
        foreach (var place in new[] { server, program })
            Write(Path.Combine(place, BundleFiles.Version), Encoding.UTF8.GetBytes("version=" + version));
        PackTextures(program);
    }

    private static string AssetOf(string file) => Path.ChangeExtension(file, null);

    /// <summary>
    /// An asset unknown to BundleNaming is named as if it were in the module folder.
    /// </summary>
    private static string BundleOf(string asset) =>
        BundleNaming.GetBundleFileName(BundleNaming.Knows(asset) ? asset : OtherFolders + asset).ToLowerInvariant();

    /// <summary>Returns each bundle with its direct and indirect dependencies. Bundles without dependencies come first.</summary>
    private Dictionary<string, string[]> Manifest()
    {
        var sorted = new Dictionary<string, string[]>();
        foreach (var bundle in bundles)
            Add(bundle.Key, []);
        return sorted;

        void Add(string name, string[] above)
        {
            // The names above are the chain that led here. If a needs b and b needs a, the second
            // call for a finds itself in the chain. Without this check the recursion would not
            // end, because a bundle enters the result only when its dependencies are done.
            if (above.Contains(name))
                throw new InvalidDataException($"These bundles depend on each other: {string.Join(", ", above)}");
            if (sorted.ContainsKey(name))
                return;
            var layouts = bundles[name].Where(static file => Path.GetExtension(file) == ".xml");
            // Files may refer to others in their own bundle, which is no dependency.
            var needed = layouts.SelectMany(NeededBy).Where(other => other != name).Distinct().ToList();
            foreach (var other in needed)
                Add(other, [.. above, name]);
            // If a needs b and b needs c, b gets [c] and a gets [c, b]: what a dependency needs
            // stands before it.
            sorted[name] = [.. needed.SelectMany(other => sorted[other].Append(other)).Distinct()];
        }
    }

    /// <summary>Returns the bundles of all assets that a layout or template uses.</summary>
    private IEnumerable<string> NeededBy(string file) => XDocument.Load(Path.Combine(content, file)).Descendants()
        .Attributes()
        .Select(attribute => bundleOfAsset.GetValueOrDefault(attribute.Value)!)
        .Where(bundle => bundle != null);

    /// <summary>Packs the images in the folder "Texture" as a pak file, with an index.</summary>
    private void PackTextures(string program)
    {
        var pictures = bundles.SelectMany(bundle => bundle).Where(file => file.StartsWith(AssetFolders.Texture, StringComparison.Ordinal)).ToList();
        // Each picture points to the same pak and keeps its own name. Two pictures that differ
        // only in their extension stop the packing here, because the keys must be unique.
        var map = new
        {
            Bundles = pictures.ToDictionary(AssetOf, static _ => BundleFiles.PakTextures),
            AssetNames = pictures.ToDictionary(AssetOf, AssetOf),
        };
        var pak = Zip(pictures.Select(file => (file, File.ReadAllBytes(Path.Combine(content, file)))));
        var manifest = new Dictionary<string, string[]> { [BundleFiles.PakTextures] = [] };
        // The zip data begins only after a prefix. The texture map below has one too, made of zero
        // bytes.
        Write(Path.Combine(program, BundleFiles.PakTextureFolder, BundleFiles.PakTextures),
            [.. Encoding.UTF8.GetBytes(BundleFiles.PakPrefix), .. pak]);
        Write(Path.Combine(program, BundleFiles.PakFolder, BundleFiles.PakManifest),
            Zip([(BundleFiles.Manifest + ".json", Json(manifest))]));
        Write(Path.Combine(program, BundleFiles.PakFolder, BundleFiles.PakTextureMap),
            [.. new byte[BundleFiles.PakTextureMapPrefix], .. Zip([(BundleFiles.PakTextureMapAsset + ".json", Json(map))])]);
    }

    private static string Digest(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    private static byte[] Json(object value) => JsonSerializer.SerializeToUtf8Bytes(value);

    private static byte[] Zip(IEnumerable<(string Name, byte[] Bytes)> files)
    {
        using var bytes = new MemoryStream();
        // Closing the archive writes its directory, so this must happen before the bytes are
        // copied. The stream has to stay open for that.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, content) in files)
            {
                var entry = archive.CreateEntry(name);
                entry.LastWriteTime = AnyTime;
                using var stream = entry.Open();
                stream.Write(content);
            }
        }
        return bytes.ToArray();
    }

    private static void Write(string file, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
    }
}
