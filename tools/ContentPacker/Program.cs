using Quillmoor.ContentPacker;

if (args is not [var content, var output, var version])
{
    Console.Error.WriteLine("Usage: ContentPacker <content folder> <output folder> <version of the tables>");
    return 2;
}

var tables = new TablePacker(Path.Combine(content, "Tables"));
tables.Pack(Path.Combine(output, "Data", "Config", $"Local_{version}.txt"), local: true);
tables.Pack(Path.Combine(output, "Data", "Config", $"Client_{version}.txt"), local: false);
new TextPacker(content).Pack(Path.Combine(output, "Data", "MultiLanguage"));
PicturePacker.Pack(content, output);

// In this form a build shows them as errors of the file.
foreach (var error in tables.Errors)
    Console.Error.WriteLine($"{error.File}({error.Line}): error TABLE: {error.Text}");
return tables.Errors.Count == 0 ? 0 : 1;
