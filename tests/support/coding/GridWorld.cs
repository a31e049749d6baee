using Zorvane.Core;
using Zorvane.Core.Data;

namespace Zorvane.Tests;

/// <summary>
/// A grid without an engine or a run: for levels of several sections, and for what their author sees. Sections are drawn
/// as for a <see cref="Stage"/>.
/// </summary>
public sealed class GridWorld : IDisposable
{
    readonly GameWorld _game = new();

    /// <param name="asAuthor">In the scene of the level editor.</param>
    public GridWorld(bool asAuthor = false)
    {
        if (asAuthor)
        {
            World.Scenes.Add(TWScene.Editor, Editor);
            Services.Scene.MoveToScene(TWScene.Editor, immediateLoad: true, manuallyHideLoadingOverlay: false);
            _game.Until(() => World.Scenes.Active.Name == TWScene.Editor);
        }
        else
        {
            World.Add(new SceneObject("GameEngine") { Grid });
        }
        Grid.LoadFailed.Add(() => Failures++);
    }

    IEnumerable<SceneObject> Editor() =>
        [
            GameScenes.Cameras(),
            new SceneObject("Eye", at: new(0, 0, -1000), tag: "BGEditingCamera") { new Camera() },
            new SceneObject("Editor") { Grid },
        ];

    public GameWorld Game => _game;

    public World World => _game.World;

    public GridManager Grid { get; } = new();

    /// <summary>How often the grid has called back, and how often it has refused a level.</summary>
    public int Builds { get; private set; }
    public int Failures { get; private set; }

    /// <summary>Puts a thing of the test's own into a bundle.</summary>
    public GridWorld Know(string name, Func<Component[]> parts, string bundle = GridManager.SharedBundle)
    {
        World.Templates.Add(
            bundle,
            name,
            () =>
            {
                var thing = new SceneObject();
                foreach (var part in parts())
                    thing.Add(part);
                return thing;
            }
        );
        return this;
    }

    public GridWorld Load(GridData level) => Load(LevelFile.Write(level));

    public GridWorld Load(string text)
    {
        Grid.LoadFromJSON(text, () => Builds++);
        return this;
    }

    /// <summary>Has it been built?</summary>
    public bool Loads(string text)
    {
        var before = Builds;
        return Load(text).Builds > before;
    }

    /// <summary>All cells of the world, those of hidden sections too.</summary>
    public List<GridCell> Cells => World.FindAll<GridCell>(inactiveToo: true);

    public static GridData Level(params SectionData[] sections) =>
        new()
        {
            DifficultyLayout = [new() { Sections = [.. sections] }, new() { Sections = [] }, new() { Sections = [] }],
            SelectedCharacter = "Rennic",
            SelectedPack = "meadow",
        };

    public static SectionData Section(params string[] rows) => Section(rows, null);

    public static SectionData Section(string[] rows, Dictionary<char, Stage.Thing>? things) =>
        new() { Data = Stage.Cells(things ?? [], rows) };

    public void Dispose() => _game.Dispose();
}
