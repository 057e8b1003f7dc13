using Quillmoor.Bench;

// One line a figure: name, value, unit. Names or their beginnings, given as arguments, choose some.
(string Name, Action Run)[] benches =
[
    ("server", ServerBench.Run),
];

foreach (var (name, run) in benches)
    if (args.Length == 0 || args.Any(wanted => wanted.StartsWith(name) || name.StartsWith(wanted)))
        run();
return 0;
