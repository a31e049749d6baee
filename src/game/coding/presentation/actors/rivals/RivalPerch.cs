using Zorvane.Core;

namespace Zorvane;

/// <summary>The place in a backdrop where the level's rival stands, if the level has one.</summary>
public sealed class RivalPerch : Component
{
    protected override void OnStarted()
    {
        if (World.Find<GridManager>() is { } grid && Rival.FigureOf(grid.GetEnemyName()) is { } name)
            GridManager.LoadTemplate(grid.CurrentAssetBundle, name)?.Copy(Object, name);
    }
}
