/*
 * Runs LayoutGenerator in memory on layouts held as strings, and checks the generated classes, the
 * reported errors and the reuse of earlier results. Start wraps the texts as additional files for
 * a driver. Run also adds the generated code to the Empty compilation and hands that back. The
 * tests share the valid layouts in Sound, so they work on copies or only read it.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;
using Quillmoor.Engine.Generators;
using Xunit;

namespace Quillmoor.Tests;

public sealed class LayoutGeneratorTests
{
    /// <summary>
    /// Keys are package and file name without extension. The "package" entries supply the ids that
    /// become part of a layout's Url.
    /// </summary>
    private static readonly Dictionary<string, string> Sound = new()
    {
        ["Shop/package"] = "<package id=\"shop0001\"/>",
        ["Parts/package"] = "<package id=\"parts001\"/>",
        ["Parts/btn_buy"] = """<button item="b1" size="9 9"><text name="title"/><text name="old_price"/></button>""",
        ["Shop/com_shop"] = """
            <component item="c1" size="9 9">
              <controller name="state" pages="open|sold out"/>
              <graph/>
              <button name="buy" use="Parts/btn_buy" when="state:open"/>
              <list name="goods" item="Parts/btn_buy"/>
              <transition name="show"><tween of="goods" for="1" alpha="0 1"/></transition>
            </component>
            """,
    };

    [Fact]
    public void Generated_classes_compile_and_have_a_member_for_each_name()
    {
        Run(Sound, out var compiled);

        // Covers the generated code too, so even a compiler warning in it fails the test.
        Assert.Empty(compiled.GetDiagnostics(TestContext.Current.CancellationToken).Where(static problem => problem.Severity >= DiagnosticSeverity.Warning));
        // A controller's name gets the suffix Page and a transition's the suffix Move. The graph
        // has no name and so no member. In metadata names, "+" separates a nested class from its
        // outer class.
        Assert.Equal("StatePage Buy Goods ShowMove", Members(compiled, "Shop+com_shop"));
        // The text named title gets no property, and old_price loses its underscore.
        Assert.Equal("OldPrice", Members(compiled, "Parts+btn_buy"));
        var buy = compiled.GetTypeByMetadataName("Layouts.Shop+com_shop")!.GetMembers("Buy").OfType<IPropertySymbol>().Single();
        // The property has the class generated for the layout named in `use`, not a general button
        // type.
        Assert.Equal("Layouts.Parts.btn_buy", buy.Type.ToDisplayString());
        var url = compiled.GetTypeByMetadataName("Layouts.Shop+com_shop")!.GetMembers("Url").OfType<IFieldSymbol>().Single();
        Assert.Equal("ui://shop0001c1", url.ConstantValue);
    }

    /// <summary>
    /// The children start on the first line of the file, so each line break in them adds one to the
    /// expected line. Names clash after conversion: a_b and aB both become AB, and the second is
    /// reported. A component element cannot use Parts/btn_buy although that layout exists.
    /// </summary>
    [Theory]
    [InlineData("<text name=\"a\">", 1, "LAYOUT1")]
    [InlineData("<text name=\"a_b\"/>\n<text name=\"aB\"/>", 2, "LAYOUT2")]
    [InlineData("\n<button use=\"Parts/btn_sell\"/>", 2, "LAYOUT3")]
    [InlineData("<component use=\"Parts/btn_buy\"/>", 1, "LAYOUT3")]
    [InlineData("<list item=\"Parts/btn_sell\"/>", 1, "LAYOUT3")]
    [InlineData("<group of=\"nobody\"/>", 1, "LAYOUT3")]
    [InlineData("<text/>\n<text name=\"children\"/>", 2, "LAYOUT4")]
    [InlineData("<label name=\"a\"/>", 1, "LAYOUT5")]
    [InlineData("<text\ncolour=\"red\"/>", 2, "LAYOUT5")]
    [InlineData("<text when=\"mood:1\"/>", 1, "LAYOUT6")]
    [InlineData("<controller name=\"mood\" pages=\"good|bad\"/>\n<text when=\"mood:good,2\"/>", 2, "LAYOUT6")]
    [InlineData("<controller name=\"mood\" pages=\"good|bad\"/><text>\n<on page=\"mood:fair\"/></text>", 2, "LAYOUT6")]
    public void An_error_is_reported_with_its_file_and_line(string children, int line, string id)
    {
        // Copies Sound before adding the faulty layout, so the shared dictionary stays valid for
        // the other tests.
        var problems = Run(new(Sound) { ["Shop/com_fault"] = $"<component item=\"f\" size=\"9 9\">{children}</component>" }, out _).GetRunResult().Diagnostics;

        // One fault must give exactly one diagnostic, without any that follow from it.
        var problem = Assert.Single(problems);
        var place = problem.Location.GetLineSpan();
        // Roslyn counts lines from zero, hence the added 1.
        Assert.Equal((id, "com_fault.xml", line), (problem.Id, Path.GetFileName(place.Path), place.StartLinePosition.Line + 1));
    }

    [Fact]
    public void Only_the_class_of_a_changed_layout_is_generated_again()
    {
        var (name, layout) = ("Shop/com_shop", Sound["Shop/com_shop"]);
        // Replaces the name in both the list and the tween that refers to it, so the changed
        // layout is still valid.
        var (before, after) = (new LayoutText(name, layout), new LayoutText(name, layout.Replace("goods", "wares", StringComparison.Ordinal)));
        // The driver must hold the same `before` instance that is replaced later, so it is
        // appended separately instead of being created from Sound.
        var driver = Start(Sound.Where(file => file.Key != name).Select(static file => new LayoutText(file.Key, file.Value)).Append(before));

        // The first run fills the cache and the second is measured against it. Drivers are
        // immutable, so the returned one has to be kept.
        driver = driver.RunGenerators(Empty, TestContext.Current.CancellationToken)
            .ReplaceAdditionalText(before, after).RunGenerators(Empty, TestContext.Current.CancellationToken);

        var reasons = driver.GetRunResult().Results[0].TrackedOutputSteps.Values.SelectMany(static steps => steps)
            .SelectMany(static step => step.Outputs).Select(static output => output.Reason);
        // Exactly one output may be new or modified; a second one would mean that an untouched
        // layout was generated again.
        Assert.Single(reasons, static reason => reason is not (IncrementalStepRunReason.Cached or IncrementalStepRunReason.Unchanged));
    }

    /// <summary>
    /// Created once, so both runs of the incremental test see the same compilation and differ only
    /// in the layout. Its references are the assemblies the test process was started with, where
    /// generated code has to find its types.
    /// </summary>
    private static CSharpCompilation Empty { get; } = CSharpCompilation.Create(
        "Fixture",
        references: ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(static path => MetadataReference.CreateFromFile(path)),
        options: new(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable));

    /// <summary>
    /// Step tracking is off by default, and without it TrackedOutputSteps would be empty.
    /// </summary>
    private static GeneratorDriver Start(IEnumerable<AdditionalText> files) => CSharpGeneratorDriver.Create(
        [new LayoutGenerator().AsSourceGenerator()], files, driverOptions: new(default, trackIncrementalGeneratorSteps: true));

    /// <summary>
    /// Discards the diagnostics here, since callers read them from the returned driver's run
    /// result.
    /// </summary>
    private static GeneratorDriver Run(Dictionary<string, string> files, out Compilation compiled) =>
        Start(files.Select(static file => new LayoutText(file.Key, file.Value)))
            .RunGeneratorsAndUpdateCompilation(Empty, out compiled, out _, TestContext.Current.CancellationToken);

    /// <summary>
    /// Lists properties only, so the constant Url is left out. They come in declaration order, so
    /// the expected strings check the order too.
    /// </summary>
    private static string Members(Compilation compiled, string type) =>
        string.Join(' ', compiled.GetTypeByMetadataName("Layouts." + type)!.GetMembers().OfType<IPropertySymbol>().Select(static member => member.Name));

    private sealed class LayoutText(string name, string text) : AdditionalText
    {
        /// <summary>
        /// Supplies the package and layout name to the generator, and the file name that
        /// diagnostics show.
        /// </summary>
        public override string Path => $"/UI/{name}.xml";

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
