using Zorvane.Core;
using Zorvane.Core.Data;

namespace Zorvane.Tests;

/// <summary>
/// Test fixture for a grid without a game engine or a run, for multi-section levels and the level editor. Sections are
/// given as rows of letters, as for <see cref="Stage"/>.
/// </summary>
public sealed class GridWorld : IDisposable
{
    readonly GameWorld _game = new();

    /// <param name="inEditor">True to create the grid in the level editor's scene.</param>
    public GridWorld(bool inEditor = false)
    {
        if (inEditor)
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
            new SceneObject { new BlankScreen() },
        ];

    /// <summary>Opens instead of the editor's own screen, which would bring a second grid.</summary>
    sealed class BlankScreen : AbstractView;

    public GameWorld Game => _game;

    public World World => _game.World;

    public GridManager Grid { get; } = new();

    /// <summary>Number of times that the grid has invoked its load callback.</summary>
    public int Builds { get; private set; }
    public int Failures { get; private set; }

    /// <summary>Registers a template with the given components in a bundle.</summary>
    public GridWorld AddTemplate(string name, Func<Component[]> components, string bundle = GridManager.SharedBundle)
    {
        World.Templates.Add(
            bundle,
            name,
            () =>
            {
                var template = new SceneObject();
                foreach (var component in components())
                    template.Add(component);
                return template;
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

    /// <summary>Loads a level and returns true if a section was built.</summary>
    public bool Loads(string text)
    {
        var before = Builds;
        return Load(text).Builds > before;
    }

    /// <summary>All cells in the world, including those of inactive sections.</summary>
    public List<GridCell> Cells => World.FindAll<GridCell>(includeInactive: true);

    public static GridData Level(params SectionData[] sections) =>
        new()
        {
            DifficultyLayout = [new() { Sections = [.. sections] }, new() { Sections = [] }, new() { Sections = [] }],
            SelectedCharacter = "Rennic",
            SelectedPack = "meadow",
        };

    public static SectionData Section(params string[] rows) => Section(rows, null);

    public static SectionData Section(string[] rows, Dictionary<char, Stage.Item>? legend) =>
        new() { Data = Stage.Cells(legend ?? [], rows) };

    public void Dispose() => _game.Dispose();
}
