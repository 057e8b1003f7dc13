namespace Quillmoor;

/// <summary>Navigation back to the previous screen of the layer Normal, and out of popups.</summary>
public sealed partial class UIMgr
{
    private readonly List<BaseUI> normalStack = [];

    /// <summary>The current screen of the layer Normal.</summary>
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

    public void CloseNowNormalUI() => GetNowBaseUI?.GetCloseMsg()?.SendWithoutPayload(UICtrlDispatcher.Instance);

    /// <summary>Closes the current screen of the layer Normal and opens the previous one.</summary>
    public void OpenBeforeNormalUI()
    {
        if (GetBeforeBaseUI is not { } before)
            return;
        CloseNowNormalUI();
        before.GetOpenMsg()?.SendWithoutPayload(UICtrlDispatcher.Instance);
    }

    public BaseUI? GetTopPopup() => openUIs.Where(static ui => ui.UIInfo.HasMask || ui.UIInfo.DisableSceneRaycast)
        .OrderBy(static ui => ui.Layer).ThenBy(static ui => ui.GetSortIndex()).LastOrDefault();

    /// <summary>Clicks the close button of the top popup, if it can be clicked. Returns false if no popup is open.</summary>
    public bool GoBack()
    {
        var popup = GetTopPopup();
        Press(popup?.BackButton);
        return popup != null;
    }

    /// <summary>Clicks the button "confirm" next to an input field.</summary>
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
