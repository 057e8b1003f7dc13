using Quillmoor.Engine;
using Xunit;

namespace Quillmoor.Tests;

public sealed class AssetTests
{
    private const string Star = "Sprite/Block/star_1";

    [Theory]
    [InlineData(LoadKind.Object, "Prefab/Block")]
    [InlineData(LoadKind.Template, "Prefab/Block")]
    [InlineData(LoadKind.Instance, "Prefab/Block")]
    [InlineData(LoadKind.Sprite, Star)]
    [InlineData(LoadKind.Texture, Star)]
    [InlineData(LoadKind.Audio, "Audio/BlockDrop")]
    [InlineData(LoadKind.TextFile, "Preset/VersionMgr/AppInfo")]
    [InlineData(LoadKind.Font, "DynamicFont/hobo")]
    public void Every_kind_of_asset_can_be_loaded_at_once_or_in_a_later_frame(LoadKind kind, string path)
    {
        using var host = TestGame.CreateRun();
        var loader = new AssetLoader();
        object? later = null;
        loader.LoadTypeAsset(path, kind, asset => later = asset);
        Assert.Null(later);
        Assert.IsAssignableFrom(AssetTypes.Of(kind), loader.SyncLoadTypeAsset(path, kind));
        host.Advance(0.1);
        Assert.IsAssignableFrom(AssetTypes.Of(kind), later);
        Assert.Equal([path, path], loader.LoadedPaths);
        Assert.Empty(host.Errors());
    }

    [Fact]
    public void A_load_without_a_kind_uses_the_requested_type()
    {
        using var host = TestGame.CreateRun();
        var loader = ResourcesLoader.Instance;
        Assert.NotNull(loader.SyncLoad<TextFont>("DynamicFont/hobo"));
        Assert.IsType<TextAsset>(loader.SyncLoadObject("Data/MultiLanguage/fr"));
        Assert.NotNull(loader.SyncLoad<TextAsset>("Data/MultiLanguage/fr", LoadKind.Object));
        Assert.Empty(host.Errors());
    }

    [Fact]
    public void A_missing_asset_is_logged_once_and_cached_as_missing_until_it_is_unloaded()
    {
        using var host = TestGame.CreateRun();
        var loader = new AssetLoader();
        Assert.Null(loader.SyncLoadCacheAsset<Template>("Prefab/None", LoadKind.Template));
        Assert.Null(loader.SyncLoadCacheInstance("Prefab/None"));
        Assert.Equal(["[ResourcesLoader]Load Asset Is Null:Prefab/None"], host.Errors());
        loader.UnloadLoadedAssets();
        Assert.Empty(ResMgr.Instance.GetCacheKeys());
    }

    [Fact]
    public void Screens_share_loaded_assets_until_the_scene_changes()
    {
        using var host = TestGame.CreateRun();
        var (first, second) = (new DynamicAssetLoader(), new DynamicAssetLoader());
        var template = first.SyncLoadTemplate("Prefab/Block");
        SceneObject? copy = null;
        second.LoadInstance("Prefab/Block", made => copy = made);
        Assert.NotNull(copy);
        Assert.NotSame(copy, second.SyncLoadInstance("Prefab/Block"));
        Assert.NotSame(first.SyncLoad<SceneObject>("Prefab/Block", LoadKind.Instance), second.SyncLoad<SceneObject>("Prefab/Block", LoadKind.Instance));
        Assert.Same(template, second.SyncLoadTemplate("Prefab/Block"));
        Assert.Empty(second.LoadedPaths);
        Assert.NotNull(first.SyncLoadSprite(Star));
        Assert.NotNull(second.SyncLoadInstance(Star));
        ResMgr.Instance.ClearDynamicCache();
        Assert.NotSame(template, second.SyncLoadTemplate("Prefab/Block"));
    }

    [Fact]
    public void A_list_is_preloaded_at_six_assets_per_frame_and_unloaded_by_its_id()
    {
        using var host = TestGame.CreateRun();
        var list = Enumerable.Range(1, 13).ToDictionary(static i => "Audio/EliminateEffect" + i, static _ => LoadKind.Audio);
        var loader = new AssetLoader();
        var (issued, progress, done) = (new List<int>(), new List<int>(), 0);
        LoadPipelineMgr.Instance.PreLoad(7, loader, list, (loaded, total) =>
        {
            progress.Add(loaded);
            throw new InvalidOperationException();
        }, () => done++);
        LoadPipelineMgr.Instance.PreLoad(8, loader, list, static (_, _) => { }, () => done += 100);
        while (done == 0)
        {
            host.Advance(1 / 60.0);
            issued.Add(loader.LoadedPaths.Count);
        }
        Assert.Equal([6, 12, 13], issued.Distinct());
        Assert.Equal(Enumerable.Range(1, 13), progress);
        LoadPipelineMgr.Instance.PreLoad(7, loader, list, static (_, _) => { }, () => done += 100);
        Assert.Equal(1, done);
        Assert.Equal(["[LoadPipelineMgr]Error:PreLoading Now", "[LoadPipelineMgr]Error:Repeat PreLoad 7"],
            host.Errors().Where(static line => line.Contains("PreLoad", StringComparison.Ordinal)));
        Assert.Equal(13, ResMgr.Instance.GetCacheKeys().Count);
        LoadPipelineMgr.Instance.UnloadPreLoad(7);
        Assert.Empty(ResMgr.Instance.GetCacheKeys());

        LoadPipelineMgr.Instance.PreLoad(9, loader, list, static (_, _) => { }, () => done += 100);
        host.Advance(1 / 60.0);
        LoadPipelineMgr.Instance.UnloadPreLoad(9);
        LoadPipelineMgr.Instance.PreLoad(7, loader, list, static (_, _) => { }, () => done++);
        host.Advance(1);
        Assert.Equal(2, done);
    }

    [Fact]
    public void Music_and_effects_follow_the_switches_and_a_pause_does_not_change_them()
    {
        using var host = TestGame.CreateRun();
        var audio = AudioMgr.Instance;
        var music = audio.Object.Get<AudioSource>()!;
        audio.IsOpenBGM = false;
        audio.PlayBGM("bgm_MainScene");
        Assert.False(music.IsPlaying);
        audio.PauseAllSource();
        audio.IsOpenBGM = true;
        Assert.False(music.IsPlaying);
        Assert.Null(audio.PlayDynamicEffect("BlockDrop"));
        audio.UnPauseAllSource();
        Assert.True(music.IsPlaying);
        host.Advance(1);
        audio.IsOpenBGM = true;
        Assert.True(music.Seconds > 0.9);
        audio.PlayJingle("GameOver");
        host.Advance(0.5);
        Assert.Equal(0.3f, music.Volume, 0.01f);
        host.Advance(3);
        Assert.Equal(1, music.Volume);
        audio.IsOpenEffect = false;
        Assert.Null(audio.PlayDynamicEffect("BlockDrop"));
        Assert.Equal((true, false), (PrefsUtil.ReadBool("AudioMgr_isOpenBGM", false), PrefsUtil.ReadBool("AudioMgr_isOpenEffect", true)));
    }

    [Fact]
    public void A_game_that_was_minimised_has_its_sound_again()
    {
        SDL.SDL3.SDL_SetHint(SDL.SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        using var host = new HeadlessHost(new RunOptions { HomeFolder = TemporaryFolder.Create() });
        host.Run.Audio.Open();
        host.Run.Audio.IsPaused = true;
        host.Advance(1);
        host.Run.Audio.IsPaused = false;
        var source = new SceneObject("sound").Add<AudioSource>();
        source.Clip = new AudioClip("minute", new short[60 * AudioDevice.Rate]);
        source.Play();
        // Only without a sound device does the clock of the game move the sound.
        host.Advance(90);
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void Effects_reuse_free_channels_and_keep_the_pitch_of_their_start()
    {
        using var host = TestGame.CreateRun();
        var audio = AudioMgr.Instance;
        audio.Init();
        TimeScaleUtil.SetTimeScale(0.5f);
        var ended = audio.PlayDynamicEffect("BlockDrop", isUnscaleTime: false)!;
        var late = audio.PlayDynamicEffect("BlockDrop", delay: 1)!;
        var sources = audio.Object.Find("DynamicEffectSources")!.GetAll<AudioSource>().ToList();
        Assert.Equal([0.5f, 1f], sources.Select(static source => source.Pitch));
        host.Advance(0.9);
        Assert.True(sources[1].IsPlaying);
        late.Stop();
        Assert.False(sources[1].IsPlaying);
        host.Advance(5);
        var next = audio.PlayDynamicEffect("GameOver")!;
        ended.Stop();
        Assert.True(sources[0].IsPlaying);
        next.Stop();
        Assert.False(sources[0].IsPlaying);
    }
}
