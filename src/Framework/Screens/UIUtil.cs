namespace Quillmoor;

/// <summary>Helpers for screens: items of packages, buttons, animations, and the target of the last touch.</summary>
public static class UIUtil
{
    /// <summary>Side length of a mask that covers every window, even while the screen is scaled down.</summary>
    public const float MaskSide = 8000;

    private const double PopSeconds = 0.3;
    private const float PopStart = 0.9f;
    private const double FadeSeconds = 0.15;
    private const double GlideSeconds = 0.25;
    private const float LoaderSize = 100;

    private static UIRoot Stage => GameRun.Current.UI;

    /// <summary>Loads a package. Returns null if it is already loaded.</summary>
    public static UIPackage? AddPackage(string name) => Stage.Packages.Get(name) == null ? Stage.Packages.Add(name) : null;

    public static string? GetItemURL(string package, string item) => Stage.Packages.AddressOf(package, item);

    public static Texture? GetItemAsset(string package, string item) =>
        GetItemURL(package, item) is { } address ? GetItemAssetByURL(address) : null;

    public static Texture? GetItemAssetByURL(string address) => Stage.Packages.Picture(address);

    /// <summary>Shows an image of a package. If the image does not exist, the loader stays as it is and the result is null.</summary>
    public static string? SetLoaderItem(UILoader loader, string package, string item)
    {
        var address = GetItemURL(package, item);
        loader.Url = address ?? loader.Url;
        return address;
    }

    public static UILoader CreateLoader(string address) => new() { Size = new Vector2(LoaderSize), Url = address };

    public static float GetContentScaleFactor() => GameRun.Current.Screen.Scale;

    /// <summary>
    /// Shows or hides a row of a popup and adjusts the height of its background. All objects at the height of <paramref name="row"/> belong
    /// to it.
    /// </summary>
    public static void ShowRow(UIObject ground, UIObject row, float height, bool isShown)
    {
        if (row.Visible == isShown)
            return;
        var (middle, step) = (row.Y + row.Height / 2, isShown ? -height / 2 : height / 2);
        foreach (var part in ground.Parent!.Children.Where(part => part != ground))
        {
            var distance = part.Y + part.Height / 2 - middle;
            if (Math.Abs(distance) < height / 4)
                part.Visible = isShown;
            else
                part.Y += distance < 0 ? step : -step;
        }
        ground.Height -= 2 * step;
    }

    /// <summary>Creates an item of a package and adds it to a component. It keeps its distance from the centre.</summary>
    public static UIObject? LoadAddUIObject(string package, string item, UIComponent parent, Vector2 position, Action click)
    {
        AddPackage(package);
        if (GetItemURL(package, item) is not { } address || Stage.Packages.Create(address) is not { } made)
            return null;
        PrepareButtons(made);
        parent.AddChild(made);
        made.AddRelation(parent, UIRelation.Center);
        made.AddRelation(parent, UIRelation.Middle);
        made.Position = position;
        made.OnClick(click);
        return made;
    }

    /// <summary>
    /// Makes all buttons in an object scale down when pressed, also in list rows that are created later. Buttons whose names start with
    /// "obtn_" keep the effect of their layout.
    /// </summary>
    public static void PrepareButtons(UIObject item)
    {
        if (item is UIButton { Mode: ButtonMode.Common } button && !button.Name.StartsWith("obtn_", StringComparison.Ordinal))
        {
            button.Pivot = UIAnimConfig.Half;
            button.SetDownScaleEffect(UIAnimConfig.ButtonDownScale);
            return;
        }
        if (item is UIList list)
            list.RowMade = PrepareButtons;
        foreach (var child in (item as UIComponent)?.Children ?? [])
            PrepareButtons(child);
    }

    /// <summary>Shows a world object in a UI object, with the same scale on all axes.</summary>
    public static UIGraph WrapEngineObject(UIGraph holder, SceneObject item)
    {
        item.LocalScale = new Vector3(item.LocalScale.X);
        holder.NativeObject = item;
        return holder;
    }

    public static UIGraph WrapSkeleton(UIGraph holder, MotionPlayer skeleton, string name) =>
        WrapSkeletonLoop(holder, skeleton, name, isLoop: true);

    public static UIGraph WrapSkeletonLoop(UIGraph holder, MotionPlayer skeleton, string name, bool isLoop)
    {
        WrapEngineObject(holder, skeleton.Object);
        SkeletonUtil.Play(skeleton, name, isLoop);
        return holder;
    }

    /// <summary>Scales a component down while it is pressed, like a button.</summary>
    public static void SetComponentClickAnim(UIComponent component, float factor)
    {
        var isPressed = false;
        component.TouchBegan += touch =>
        {
            touch.IsCaptured = true;
            component.Scale *= isPressed ? 1 : factor;
            isPressed = true;
        };
        component.TouchEnded += _ => Release();
        component.TouchCancelled += Release;

        void Release()
        {
            component.Scale /= isPressed ? factor : 1;
            isPressed = false;
        }
    }

    public static Tween PopIn(UIObject item)
    {
        item.Scale = new Vector2(PopStart);
        return item.Run.Tweens.To(() => item.Scale, scale => item.Scale = scale, Vector2.One, PopSeconds).With(Ease.BackOut).For(item);
    }

    /// <summary>Fades an object to an opacity. Replaces its earlier animations.</summary>
    public static Tween Fade(UIObject item, float alpha)
    {
        item.Run.Tweens.Kill(item);
        return item.Run.Tweens.To(() => item.Alpha, value => item.Alpha = value, alpha, FadeSeconds).IgnoreTimeScale().For(item);
    }

    /// <summary>Hides an object and fades it in after some seconds.</summary>
    public static void FadeInAfter(UIObject item, double seconds)
    {
        item.Visible = false;
        item.After(seconds, () =>
        {
            (item.Visible, item.Alpha) = (true, 0);
            Fade(item, 1);
        });
    }

    /// <summary>Animates an object from another position on the stage to its own.</summary>
    public static void GlideFrom(UIObject item, Vector2 place)
    {
        item.Run.Tweens.Kill(item);
        item.Shift = Vector2.Zero;
        item.Shift = place - item.LocalToRoot(Vector2.Zero);
        item.Run.Tweens.To(() => item.Shift, value => item.Shift = value, Vector2.Zero, GlideSeconds).With(Ease.QuadOut).IgnoreTimeScale().For(item);
    }

    /// <summary>Rotates an object by a number of full turns and then to an angle.</summary>
    public static Tween TweenRotateTurns(UIObject item, float angle, int turns, double seconds)
    {
        while (item.Rotation > 360)
            item.Rotation -= 360;
        return item.Run.Tweens.To(() => item.Rotation, turned => item.Rotation = turned, turns * 360 + angle, seconds)
            .With(Ease.QuintOut).For(item);
    }

    /// <summary>Plays the default click sound.</summary>
    public static void PlayButtonSound()
    {
        if (Stage.ButtonSound is { } sound)
            GameRun.Current.Audio.PlayOnce(sound, Stage.ButtonSoundVolume);
    }

    public static bool IsTouchOnUI() => Stage.TouchTarget != null;

    public static bool IsTouchTarget(string name) => Stage.TouchTarget?.Name == name;

    /// <summary>Returns true if the last touch hit the world, or a UI object with one of the names.</summary>
    public static bool IsTouchFreeExcept(params string[] names) => Stage.TouchTarget is not { } target || names.Contains(target.Name);

    /// <summary>Returns true if the last touch hit the world, or the UI object that shows <paramref name="item"/>.</summary>
    public static bool IsTouchOnWrapped(SceneObject item) =>
        Stage.TouchTarget is not { } target || target is UIGraph holder && holder.NativeObject == item;

    /// <summary>Returns the scale at which an object of a certain size fills the height of the stage.</summary>
    public static Vector3 GetWorldToUIScale(float size) => new(Stage.Height / size, Stage.Height / size, 1);

    /// <summary>Creates all rows of a list. They may differ in size, and hidden rows take no space.</summary>
    public static void SetFoldAndAutoResize(UIList list) => list.KeepsAllRows = true;

    public static UIObject AddItemFromPool(UIList list, string package, string item) => list.AddItem($"{package}/{item}");

    public static UIObject AddItemFromPoolByURL(UIList list, string address) => list.AddItem(address);

    public static UIObject AddDefaultItem(UIList list) => list.AddItem();

    /// <summary>Sets the variables "num" and "count" of a text.</summary>
    public static void SetNumVars(UIText text, string value) => text.SetVar("num", value).SetVar("count", value);

    /// <summary>Replaces a colour gradient by its upper colour.</summary>
    public static void ClearGradient(UIText text) => text.Color = text.Color;

    public static bool IsDoubleClick(UIEvent click) => click.ClickCount > 1;

    /// <summary>Adds a click handler that ignores the second click of a double click. Use it for purchases and rewards.</summary>
    public static void OnFirstClick(UIObject item, Action call) => item.OnClick(click =>
    {
        if (!IsDoubleClick(click))
            call();
    });

    public static void StopPropagation(UIEvent touch) => touch.IsStopped = true;

    /// <summary>Runs the <see cref="DropCallback"/> of an object that is dropped on the component, with a value or the component itself.</summary>
    public static void SetDrop(UIComponent target, object? value = null) =>
        target.Dropped += data => (data as DropCallback)?.Callback(value ?? target);

    /// <summary>Runs a callback repeatedly, even while the game is paused. 0 times means forever. If the interval is 0, it runs in every frame.</summary>
    public static TimerTask AddTimer(double interval, int times, Action<object?> call, object? value = null)
    {
        var timer = TimerUtil.GetUnscaledTimer();
        var task = new TimerTask(timer, times == 0 ? Timer.InfiniteLoop : times, interval, _ => call(value)) { IsFrameUpdate = interval <= 0 };
        timer.AddTimer(task);
        return task;
    }
}
