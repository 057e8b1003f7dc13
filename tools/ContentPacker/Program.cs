using Quillmoor;
using Quillmoor.ContentPacker;

if (args is not [var tables, var output, var version])
{
    Console.Error.WriteLine("Usage: ContentPacker <folder with the tables> <output folder> <version>");
    return 2;
}

var packer = new TablePacker(tables);
packer.Pack(Path.Combine(output, $"Local_{version}.txt"), local: true);
packer.Pack(Path.Combine(output, $"Client_{version}.txt"), local: false);

// In this form a build shows them as errors of the file.
foreach (var error in packer.Errors)
    Console.Error.WriteLine($"{error.File}({error.Line}): error TABLE: {error.Text}");
return packer.Errors.Count == 0 ? 0 : 1;
