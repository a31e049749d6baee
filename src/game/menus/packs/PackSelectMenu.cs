namespace Zorvane;

/// <summary>The carousel of the pack screens. Its tiles look different in the two game modes.</summary>
public sealed class PackSelectMenu : BaseScrollMenu
{
    public SceneObject? CodingItemTemplate { get; set; }

    public SceneObject? RacingItemTemplate { get; set; }

    protected override void OnCreated()
    {
        var isCoding = GameService.Data is { CurrentGameMode: GameData.GameModes.Coding };
        ItemTemplate = isCoding ? CodingItemTemplate : RacingItemTemplate;
        base.OnCreated();
    }
}
