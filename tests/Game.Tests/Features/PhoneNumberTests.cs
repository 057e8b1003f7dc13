using Quillmoor.Engine;
using Quillmoor.Headless;
using Quillmoor.Protocol;
using Xunit;

namespace Quillmoor.Tests;

public sealed class PhoneNumberTests : IDisposable
{
    private const string Number = "+12025550123";
    private readonly HeadlessGame game = new HeadlessGame(isDev: true).StartToBoard();
    private string code = "";

    public PhoneNumberTests()
    {
        WSNetDispatcher.Instance.AddListener<S2C_broadcast>(answer => code = answer.data!.msg!.def![^6..]);
        Open();
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("CN", "13812345678", "+86 138 1234 5678", "CN")]
    [InlineData("US", "2345678901", "+1 234-567-8901", "AG")]
    [InlineData("ID", "81234567890", "+62 812-345-67890", "ID")]
    [InlineData("BR", "11987654321", "+55 11 9876-54321", "BR")]
    [InlineData("DE", "30123", "+4930123", "DE")]
    public void A_number_is_formatted_while_it_is_typed(string country, string digits, string number, string flag)
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CountryChosen, CountryPhoneVOModel.Instance.GetVO(country)!);
        Type(digits);
        Assert.Equal((number, CommonIconMgr.GetNationIconUrl(flag)), (Panel.Phone.Text, Panel.Flag.Url));
        game.Host.Press(Key.Backspace);
        Assert.Equal(number[..^1], Panel.Phone.Text);
    }

    [Fact]
    public void A_number_is_stored_once_its_code_is_entered()
    {
        Assert.Equal("Enter a made-up number with 5 to 15 digits", Click(Panel.Confirm));
        ChooseFromList();
        Assert.Equal("+7", Panel.Phone.Text);
        TypeNumber();
        game.Click(Panel.Confirm);
        game.SetServerReachable(false);
        game.Advance(1);
        Assert.Equal((null, "No connection"), (game.Screen<GameLoadingUI>(), game.Screen<TipsUI>()?.Panel.Content.Tip.Text));
        game.SetServerReachable(true);
        Assert.True(game.Host.AdvanceUntil(static () => WSNetMgr.Instance.IsOnline, 30));
        game.Advance(3);

        Assert.Null(Click(Panel.Confirm));
        Assert.Null(game.Screen<GetVerifyCodeUI>());
        Assert.Equal("The code is wrong", Enter("0"));
        Assert.Null(game.Screen<VerifyCodeUI>());

        Open();
        TypeNumber();
        Click(Panel.Confirm);
        Assert.Null(Enter(code));
        Assert.Null(game.Screen<VerifyCodeUI>());
        Assert.Equal(Number, CommonUtil.Instance.GetPersonal()!.mobile);
        Assert.DoesNotContain(game.Host.Lines, static line => line.Message.Contains(Number[2..], StringComparison.Ordinal));
    }

    private CS612_amazon_sns.com_get_verify_code Panel => game.Screen<GetVerifyCodeUI>()!.Panel;

    private void Open()
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.GetVerifyCodeOpen);
        game.Advance(0.5);
    }

    /// <summary>Selects a country in the list, which scrolls to the first one with the same dialling code. Russia shares its code with Kazakhstan.</summary>
    private void ChooseFromList()
    {
        UICtrlDispatcher.Instance.Dispatch(UICtrlMsg.CountryListDialogOpen, CountryPhoneVOModel.Instance.GetVO("RU"));
        game.Advance(0.5);
        var countries = game.Screen<CountryListDialogUI>()!.Panel.Countries;
        Assert.Equal((236, "Kazakhstan (+7)"), (countries.ItemCount, ((CS612_amazon_sns.com_country_item)countries.GetRow(countries.FirstInView)!).Country.Text));
        game.Click(countries.GetRow(countries.FirstInView)!);
        game.Advance(0.5);
    }

    private string? Enter(string text)
    {
        Type(text);
        return Click(game.Screen<VerifyCodeUI>()!.Panel.Confirm);
    }

    private void TypeNumber()
    {
        while (Panel.Phone.Text.Length > 0)
            game.Host.Press(Key.Backspace);
        Type(Number);
    }

    private void Type(string text)
    {
        foreach (var letter in text)
        {
            game.Host.Run.Input.Add(new InputEvent(InputKind.Text, Text: letter.ToString()));
            game.Advance(0.02);
        }
    }

    /// <summary>Clicks a button and returns the text of the toast.</summary>
    private string? Click(UIObject button)
    {
        game.Click(button);
        game.Advance(1);
        var told = game.Screen<TipsUI>()?.Panel.Content.Tip.Text;
        game.Advance(3);
        return told;
    }
}
