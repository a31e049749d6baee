using System.Numerics;
using Zorvane.Core;

namespace Zorvane;

/// <summary>The pipe along the bottom row of the pump room. Its lamps show how far the hidden actor has come.</summary>
sealed class PipeLine : Drawable
{
    public Sprite? Pipe;
    public Sprite? Lamp;

    GridManager? _grid;
    GameEngine? _engine;

    protected override void OnStarted() => (_grid, _engine) = (World.Find<GridManager>(), World.Find<GameEngine>());

    protected override void Draw(DrawContext context)
    {
        if (_grid.OrNull() is not { HasSection: true } grid || !Pipe.Exists() || !Lamp.Exists())
            return;
        for (var x = 0; x < grid.Collumns; x++)
            context.DrawSprite(Matrix4x4.CreateTranslation(grid.GetCellPosition(x, 0)), Pipe, EffectiveColor);
        if (_engine.OrNull()?.Actors is not [var actor, ..] || !actor.Exists())
            return;
        for (var x = 0; x < grid.Collumns && grid.GetCellPosition(x, 0).X < actor.Object.Position.X; x++)
            context.DrawSprite(Matrix4x4.CreateTranslation(grid.GetCellPosition(x, 0)), Lamp, EffectiveColor);
    }
}
