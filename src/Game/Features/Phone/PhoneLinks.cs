using static Quillmoor.CS612_amazon_sns;

namespace Quillmoor;

/// <summary>Links to the terms and the privacy policy, for both phone forms.</summary>
internal static class PhoneLinks
{
    public static void Connect(btn_terms terms, btn_privacy privacy)
    {
        terms.OnClick(static () => Channel.Current.OpenWebPage(AppCommonVOStatic.ServiceAgreement));
        privacy.OnClick(static () => Channel.Current.OpenWebPage(AppCommonVOStatic.PrivacyPolicyLink));
    }
}
