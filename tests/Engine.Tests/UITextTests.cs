using System.Numerics;
using Quillmoor.Engine;
using SkiaSharp;
using Xunit;

namespace Quillmoor.Tests;

public sealed class UITextTests
{
    [Fact]
    public void A_text_fits_its_box_by_shrinking_or_by_more_lines()
    {
        using var ui = new UIFixture();
        const string Long = "One long line that is far too wide for its box";
        var free = new UIText { Text = Long };
        var step = free.Height;
        var shrunk = Boxed(TextFit.Shrink, Long);
        var wrapped = Boxed(TextFit.Wrap, Long);
        var tight = Boxed(TextFit.Wrap, Long + ", and still more of it, and more, and more");
        Assert.True(free.Width > 400);
        Assert.InRange(shrunk.TextSize.X, 180, 201);
        Assert.True(shrunk.TextSize.Y < step * 0.6f);
        Assert.InRange(wrapped.TextSize.Y, step * 2, step * 3.1f);
        Assert.InRange(tight.TextSize.Y, step, 106);
        Assert.Equal(2 * step, new UIText { Text = "one\ntwo" }.Height, 1.5f);

        static UIText Boxed(TextFit fit, string text) => new() { Fit = fit, Size = new Vector2(200, 100), Text = text };
    }

    [Fact]
    public void The_lines_of_a_centred_text_are_similarly_long()
    {
        using var ui = new UIFixture();
        const string Long = "No single word is left for the last line";
        var whole = new UIText { Text = Long }.Width;
        var wrapped = new UIText { Fit = TextFit.Wrap, Align = new Vector2(0.5f, 0), Size = new Vector2(whole - 2, 100), Text = Long };
        Assert.InRange(wrapped.TextSize.X, whole * 0.45f, whole * 0.65f);
    }

    [Theory]
    [InlineData("毎日", "コイン")]
    [InlineData("มี", "บล็อก")]
    [InlineData("เล่น", "ตั้ง")]
    public void A_line_breaks_between_words_in_languages_without_spaces(string first, string second)
    {
        using var ui = new UIFixture();
        var whole = new UIText { Text = first + second }.Width;
        var wrapped = new UIText { Fit = TextFit.Wrap, Size = new Vector2(whole - 2, 100), Text = first + second };
        Assert.Equal(Math.Max(new UIText { Text = first }.Width, new UIText { Text = second }.Width), wrapped.TextSize.X, 1.5f);
    }

    [Theory]
    [InlineData("a [color=#ff0000]b[/color] c", "a b c")]
    [InlineData("a [b]b[/b] [x] [/b] c", "a b [x] [/b] c")]
    [InlineData("{n} of {max=9}", "3 of 9")]
    public void Tags_and_variables_are_not_shown(string written, string seen)
    {
        using var ui = new UIFixture();
        Assert.Equal(new UIText { Text = seen }.Width, new UIText { Text = written }.SetVar("n", "3").Width, 1.5f);
    }

    [Fact]
    public void Arabic_runs_from_right_to_left_and_its_numbers_from_left_to_right()
    {
        using var ui = new UIFixture(("main", "<component><input size=\"600 60\"/></component>"));
        var input = ui.Show<UIComponent>().GetChildAt<UITextInput>(0);
        input.Text = "من 12";
        var right = input.TextSize.X;

        Assert.Equal(0, CaretOfPress(ui, input, right - 1));
        Assert.Equal(3, CaretOfPress(ui, input, 1));
        Assert.InRange(CaretOfPress(ui, input, 18), 4, 5);
    }

    [Fact]
    public void A_single_line_of_Arabic_begins_at_the_right_edge()
    {
        using var ui = new UIFixture(("main", "<component><text size=\"600 60\" fit=\"wrap\">من 12</text></component>"));
        ui.Show<UIComponent>();
        ui.Host.Advance(0.1);
        using var picture = ui.Host.Picture();
        Assert.Equal(SKColors.Black, Brightest(picture, SKRectI.Create(0, 0, 300, 60)));
        Assert.NotEqual(SKColors.Black, Brightest(picture, SKRectI.Create(500, 0, 100, 60)));
    }

    [Fact]
    public void A_press_next_to_a_centred_text_moves_the_caret_to_its_nearer_end()
    {
        using var ui = new UIFixture(("main", "<component><input size=\"600 60\" align=\"center\"/></component>"));
        var input = ui.Show<UIComponent>().GetChildAt<UITextInput>(0);
        input.Text = "1234";

        Assert.Equal(0, CaretOfPress(ui, input, 10));
        Assert.Equal(2, CaretOfPress(ui, input, 300));
        Assert.Equal(4, CaretOfPress(ui, input, 590));
    }

    [Fact]
    public void A_link_can_be_clicked_in_a_text_with_a_character_that_no_font_has()
    {
        using var ui = new UIFixture(("main", "<component><rich name=\"terms\">\uE123 Read the [url=terms]terms[/url]</rich></component>"));
        var terms = ui.Show<UIComponent>().GetChildAt<UIRichText>(0);
        var links = new List<string>();
        terms.LinkClicked += links.Add;
        ui.Host.Click(5, 15);
        ui.Host.Click(terms.Width - 10, 15);
        Assert.Equal(["terms"], links);
        using var picture = ui.Host.Picture();
        Assert.Empty(ui.Faults);
        Assert.NotEqual(SKColors.Black, Brightest(picture, SKRectI.Create(0, 0, (int)terms.Width, (int)terms.Height)));
    }

    [Fact]
    public void A_font_is_found_by_its_path_or_name_and_a_missing_one_is_logged_once()
    {
        var folder = TemporaryFolder.Create();
        File.Copy(Path.Combine(AppContext.BaseDirectory, "content", "DynamicFont", "Roboto-Medium.ttf"), Path.Combine(folder, "own.ttf"));
        using var host = TestHost.Create(content: folder);
        var fonts = host.Run.UI.Fonts;
        Assert.Equal("own", fonts.Get("own").Name);
        Assert.Empty(host.Lines);
        Assert.Same(fonts.Get("Robotto"), fonts.Get("Robotto"));
        Assert.Equal("Cant load font 'Robotto'", Assert.Single(host.Lines).Message);
    }

    /// <summary>Clicks into the text and returns the index of the caret. Types a character there to find it.</summary>
    private static int CaretOfPress(UIFixture ui, UITextInput input, float x)
    {
        var before = input.Text;
        ui.Host.Click(x, 30);
        ui.Host.Run.Input.Add(new InputEvent(InputKind.Text, Text: "|"));
        ui.Host.Advance(0.1);
        var at = input.Text.IndexOf('|');
        input.Text = before;
        return at;
    }

    private static SKColor Brightest(SKImage picture, SKRectI area)
    {
        using var bitmap = SKBitmap.FromImage(picture.Subset(area));
        return bitmap.Pixels.MaxBy(static pixel => pixel.Red + pixel.Green + pixel.Blue);
    }
}
