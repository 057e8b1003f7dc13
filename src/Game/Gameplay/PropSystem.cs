namespace Quillmoor;

public sealed class PropSystem(GamePlayWorld world) : BaseECSSystem(world)
{
    public const int Hammer = 0;
    public const int Brush = 1;
    public const int Reset = 2;
    public const int Meteor = 3;
}
