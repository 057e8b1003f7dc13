using System.Globalization;
using Quillmoor.Engine;
using Quillmoor.Headless;

namespace Quillmoor.Preview;

/// <summary>Plays the game by a script and saves images. <see cref="Steps"/> lists the steps.</summary>
internal static class Play
{
    public const string Steps = """
        The script starts in the lobby. Its steps, one per line or separated by ';':
          board                 plays until the board can be clicked
          target                plays until the target score is reached
          play GameOverUI       plays until this screen opens
          click 360 640         clicks a position, in design pixels
          click Claim           clicks an object with this text or name
          type me@play.example  types text
          key Escape            presses a key
          wait 2                waits for some seconds
          open Raffle           opens a screen by its message in UICtrlMsg and waits a second
          show Raffle           the same without the wait, to see how it opens
          command cash          runs a developers' command
          server off            disconnects the server, "server on" connects it again
          language de           changes the language
          picture name          saves an image
        """;

    public static bool Run(string script, PreviewOptions options, string folder)
    {
        Directory.CreateDirectory(folder);
        using var game = new HeadlessGame(options.Home, options.Width, options.Height, options.Language ?? "en", isDev: true, options.Values).StartToLobby();
        if (game.Host.Run.Screen.Left > 0)
            (game.Host.Run.Sides.Backdrop, game.Host.Run.Sides.Horizon) = (game.Host.Run.UI.Packages.Picture("art/moor"), game.Host.Run.UI.Packages.Picture("art/background"));
        var lines = File.Exists(script) ? File.ReadAllLines(script) : script.Split(';');
        var refused = lines.Select(static line => line.Trim()).Where(static line => line.Length > 0 && line[0] != '#')
            .FirstOrDefault(line => !Step(game, line, folder));
        foreach (var error in game.Host.Lines.Where(static line => line.Kind is LogKind.Error or LogKind.Exception).DistinctBy(static line => line.Message))
            Console.Error.WriteLine(error.Kind == LogKind.Exception ? $"{error.Message}\n{error.Stack}" : error.Message);
        if (refused != null)
            Console.Error.WriteLine($"'{refused}' cannot be done");
        return refused == null;
    }

    private static bool Step(HeadlessGame game, string line, string folder)
    {
        var (word, rest) = line.Split(' ', 2) is [var first, var second] ? (first, second) : (line, "");
        switch (word)
        {
            case "board":
                var canTap = new BotPlayer(game) { TakesOffers = false }.PlayUntil(static () => BotPlayer.CanTap);
                // The tools can be clicked a frame later.
                game.Advance(0.1);
                return canTap;
            case "wait":
                game.Advance(double.Parse(rest, CultureInfo.InvariantCulture));
                return true;
            case "click" when rest.Split(' ') is [var x, var y] && rest.All(static c => char.IsDigit(c) || c == ' '):
                game.Host.Click(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture));
                return true;
            case "click":
                if (Find(game.Host.Run.UI, rest).FirstOrDefault(game.Host.Run.UI.CanTouch) is not { } target)
                    return false;
                game.Click(target);
                return true;
            case "open" or "show":
                var id = MsgRegistry.GetId(nameof(UICtrlMsg), rest + "Open");
                if (id == 0)
                    return false;
                MsgRegistry.Dispatch(nameof(UICtrlMsg), id);
                game.Advance(word == "open" ? 1 : 0);
                return true;
            case "command":
                Console.WriteLine(GMMgr.Instance.ExecuteCommand(rest));
                game.Advance(1);
                return true;
            case "type":
                game.Host.Run.Input.Add(new InputEvent(InputKind.Text, Text: rest));
                game.Advance(0.1);
                return true;
            case "key":
                game.Host.Press(Enum.Parse<Key>(rest));
                return true;
            case "server":
                game.SetServerReachable(rest == "on");
                return true;
            case "language":
                UIMgr.Instance.SetSwitchLanguage(rest);
                return true;
            case "play":
                return new BotPlayer(game) { TakesOffers = false }.PlayUntil(() => UIMgr.Instance.IsExistUI(rest));
            case "target":
                return new BotPlayer(game) { TakesOffers = false }.PlayUntil(static () => ScoreSystem.IsTargetReached);
            case "picture":
                using (var picture = game.Host.Picture())
                    Previews.Save(picture, Path.Combine(folder, rest + ".png"));
                return true;
            default:
                return false;
        }
    }

    /// <summary>Returns all objects with this text or name, the topmost first.</summary>
    private static IEnumerable<UIObject> Find(UIComponent component, string name)
    {
        foreach (var child in component.Children.Reverse().Where(static child => child.Visible))
        {
            if (child.Name == name || child is UIText text && text.ShownText == name || child is UIButton button && button.Title == name)
                yield return child;
            if (child is UIComponent inner)
            {
                foreach (var found in Find(inner, name))
                    yield return found;
            }
        }
    }
}
