namespace Zorvane.Racing;

/// <summary>
/// An image that shows a sprite from the selected racing pack's atlas, such as its objective's emblem. On a child's own
/// track, which has no objectives, it stays empty.
/// </summary>
public sealed class ObjectiveAtlasedImage : AtlasedImage
{
    public string ImageName = "";

    protected override void OnCreated()
    {
        var racing = GameService.Data.ZVData.Racing;
        if (racing.IsSandbox)
            return;
        (AtlasName, AssetBundleName, SpriteName) = (
            racing.GetObjectivesAtlasName(),
            racing.GetCurrentPackBundle(),
            ImageName
        );
        base.OnCreated();
    }
}
