using System.Reflection;
using Xunit;

namespace Quillmoor.Tests;

public sealed class MessageTests
{
    [Theory]
    [InlineData(typeof(AppMsg))]
    [InlineData(typeof(CtrlMsg))]
    [InlineData(typeof(UICtrlMsg))]
    [InlineData(typeof(GameMsg))]
    public void Each_message_has_its_own_id(Type table)
    {
        var messages = table.GetFields(BindingFlags.Public | BindingFlags.Static).Select(static field => (field.Name, ((BaseMsg)field.GetValue(null)!).Id));
        Assert.Empty(messages.GroupBy(static message => message.Id).Where(static group => group.Count() > 1).Select(static group => string.Join(" = ", group)));
    }

    [Fact]
    public void Messages_can_be_sent_by_name()
    {
        using var host = TestGame.CreateRun();
        var seen = new List<string>();
        CtrlDispatcher.Instance.AddListener(CtrlMsg.NewDay, () => seen.Add("new day"));
        MsgRegistry.Dispatch("CtrlMsg.NewDay");
        MsgRegistry.Dispatch("NoSuchTable.NewDay");
        RedDotDispatcher.Instance.AddListener(RedDotDispatcher.Instance.GetNode(5).MsgId, node => seen.Add($"dot {node.MsgId}"));
        MsgRegistry.Dispatch(typeof(RedDotMsg), 5);
        Assert.Equal(["new day", "dot 5"], seen);
        Assert.Equal("CtrlMsg.NewDay", MsgRegistry.GetName(nameof(CtrlMsg), CtrlMsg.NewDay.Id));
        Assert.Equal(0u, MsgRegistry.GetId("CtrlMsg.NoSuchMessage"));
    }
}
