namespace Quillmoor.Tests;

public sealed class LogTests
{
    [Fact]
    public void An_exception_is_logged_at_the_level_of_the_call()
    {
        using var host = TestHost.Create();
        host.Lines.Clear();
        var fault = new IOException("the disk is gone");
        LogUtil.Log(fault);
        LogUtil.LogWarning(fault);
        LogUtil.LogError(fault);
        Assert.Equal([LogKind.Log, LogKind.Warning, LogKind.Exception], host.Lines.Select(static line => line.Kind));
        Assert.All(host.Lines, static line => Assert.Contains("the disk is gone", line.Message));
    }
}
