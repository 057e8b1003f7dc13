using static Quillmoor.CS608_loading;

namespace Quillmoor;

/// <summary>Texts of an update. They are in a layout, because the tables with all other texts are not loaded yet.</summary>
internal sealed record UpdateTexts(
    string Copying, string Unpacking, string Checking, string Updating, string UpdatingFile, string Question, string Update, string Quit,
    string NotLoaded, string NotUnpacked, string NotStored, string Retry, string PlayOn)
{
    public static UpdateTexts Read()
    {
        var from = (com_updateTexts)GameRun.Current.UI.Packages.Create(nameof(CS608_loading), nameof(com_updateTexts))!;
        return new UpdateTexts(
            from.Copying.Text, from.Unpacking.Text, from.Checking.Text, from.Updating.Text, from.UpdatingFile.Text,
            from.Question.Text, from.Update.Text, from.Quit.Text,
            from.NotLoaded.Text, from.NotUnpacked.Text, from.NotStored.Text, from.Retry.Text, from.PlayOn.Text);
    }
}
