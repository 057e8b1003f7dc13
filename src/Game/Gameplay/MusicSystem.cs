namespace Quillmoor;

/// <summary>Gives each level the next piece of music. The first has the one that the game starts with.</summary>
public sealed class MusicSystem : BaseECSSystem
{
    private static readonly string[] Pieces = [SoundNames.bgm_MainScene, "bgm_GamePlayScene", "bgm_LobbyScene"];

    public MusicSystem(GamePlayWorld world) : base(world)
    {
        GameDispatcher.Instance.AddListener(GameMsg.LevelOpening, static () =>
            AudioMgr.Instance.PlayBGM(Pieces[(QMLocalDataCtrl.Instance.CurLevel - 1) % Pieces.Length]));
    }
}
