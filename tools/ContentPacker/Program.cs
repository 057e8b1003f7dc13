using Quillmoor.ContentPacker;

if (args is ["bundles", var packed, var target, var number, var platform])
{
    new BundlePacker(packed, platform).Pack(target, number);
    return 0;
}
if (args is ["icons", var drawing, var icons])
{
    IconPacker.Pack(drawing, icons);
    return 0;
}
if (args is ["archive", var folder, var archive, var program])
{
    ArchivePacker.Pack(folder, archive, program);
    return 0;
}
if (args is not [var content, var output, var version])
{
    Console.Error.WriteLine("""
        Usage: ContentPacker <content folder> <output folder> <version of the tables>
               ContentPacker bundles <packed content> <output folder> <version, such as 1.0.7> <Windows, OSX or Linux>
               ContentPacker icons <drawing> <output folder>
               ContentPacker archive <published folder> <archive> <name of the program in it>
        """);
    return 2;
}

var tables = new TablePacker(Path.Combine(content, "Tables"));
tables.Pack(Path.Combine(output, "Data", "Config", $"Local_{version}.txt"), local: true);
tables.Pack(Path.Combine(output, "Data", "Config", $"Client_{version}.txt"), local: false);
List<ContentError> errors = [.. ContentCheck.Run(content), .. tables.Errors];
var texts = new TextPacker(content);
if (errors.Count == 0)
{
    texts.Pack(Path.Combine(output, "Data", "MultiLanguage"));
    texts.Untranslated.AddRange(tables.Untranslated);
    PicturePacker.Pack(content, output);
}

// The build shows this format as errors and warnings of the file.
foreach (var error in errors)
    Console.Error.WriteLine($"{error.File}({error.Line}): error CONTENT: {error.Text}");
foreach (var text in texts.Untranslated)
    Console.Error.WriteLine($"{text.File}({text.Line}): warning CONTENT: {text.Text}");

// If this file is missing, the next build packs the content again and repeats the warnings.
var quiet = Path.Combine(output, "translated");
File.Delete(quiet);
if (errors.Count + texts.Untranslated.Count == 0)
    File.WriteAllText(quiet, "");
return errors.Count == 0 ? 0 : 1;
