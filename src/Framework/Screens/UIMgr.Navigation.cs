namespace Quillmoor;

/// <summary>The way back: from screen to screen of the Normal layer, and out of popups.</summary>
public sealed partial class UIMgr
{
    private readonly List<BaseUI> normalStack = [];

    /// <summary>The screen of the Normal layer that the player sees.</summary>
    public BaseUI? GetNowBaseUI => normalStack.LastOrDefault();

    public BaseUI? GetBeforeBaseUI => normalStack.Count < 2 ? null : normalStack[^2];

    public bool AddNormalBaseUI(BaseUI ui)
    {
        if (ui.UIInfo.Layer != UILayer.Normal || IsSameComponent(GetNowBaseUI, ui))
            return false;
        normalStack.Add(ui);
        return true;
    }

    public bool RemoveNormalBaseUI(BaseUI ui)
    {
        if (ui.UIInfo.Layer != UILayer.Normal || !IsSameComponent(GetNowBaseUI, ui))
            return false;
        normalStack.Remove(ui);
        return true;
    }

    public void CloseNowNormalUI() => GetNowBaseUI?.GetCloseMsg()?.SendAlone(UICtrlDispatcher.Instance);

    /// <summary>Goes back: the present screen's controller closes it, the one of the screen before opens that again.</summary>
    public void OpenBeforeNormalUI()
    {
        if (GetBeforeBaseUI is not { } before)
            return;
        CloseNowNormalUI();
        before.GetOpenMsg()?.SendAlone(UICtrlDispatcher.Instance);
    }

    /// <summary>The popup above all others.</summary>
    public BaseUI? GetTopPopup() => openUIs.Where(static ui => ui.UIInfo.HasMask || ui.UIInfo.DisableSceneRaycast)
        .OrderBy(static ui => ui.Layer).ThenBy(static ui => ui.GetSortIndex()).LastOrDefault();

    /// <summary>Does what a click on the top popup's close button would do, also nothing. False when no popup is open.</summary>
    public bool GoBack()
    {
        var popup = GetTopPopup();
        Press(popup?.BackButton);
        return popup != null;
    }

    /// <summary>Presses the button that stands beside a field.</summary>
    private void Confirm(UITextInput field) => Press(field.Parent?.GetChild("confirm") as UIButton);

    private void Press(UIButton? button)
    {
        if (button == null || !Run.UI.CanClick(button))
            return;
        button.PlayClickSound();
        button.FireClick();
    }

    private static bool IsSameComponent(BaseUI? now, BaseUI other) =>
        now != null && now.UIInfo.PackageName == other.UIInfo.PackageName && now.UIInfo.ComponentName == other.UIInfo.ComponentName;
}
