namespace Quillmoor;

/// <summary>Plays the next piece of music in each level. Level 1 continues the music of the start.</summary>
public sealed class MusicSystem : BaseECSSystem
{
    private static readonly string[] Pieces = [SoundNames.bgm_MainScene, "bgm_GamePlayScene", "bgm_LobbyScene"];

    public MusicSystem(GamePlayWorld world) : base(world)
    {
        GameDispatcher.Instance.AddListener(GameMsg.LevelOpening, static () =>
            AudioMgr.Instance.PlayBGM(Pieces[(QMLocalDataCtrl.Instance.CurLevel - 1) % Pieces.Length]));
    }
}
