using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Showcase;

/// <summary>Shows a single template: on a canvas if it has a UI rectangle, otherwise in the world.</summary>
sealed class TemplateStage : Component
{
    /// <summary>Magnification of level templates, relative to their size in a level.</summary>
    const float Magnification = 4;

    string _template = "";

    public static IEnumerable<SceneObject> BuildScene(string template)
    {
        var stage = ShowcaseScenes.Stage("#A9E3F8");
        // Views find their camera by the path "GameCamera/UICamera".
        stage.Name = "UICamera";
        return
        [
            new SceneObject("GameCamera") { stage },
            // Templates need the services to load their sprites.
            .. GameScenes.Start(),
            new SceneObject("Place") { new TemplateStage { _template = template } },
        ];
    }

    protected override void OnStarted()
    {
        var template = World.Templates.Find(_template)!;
        if (IsMadeForCell(template))
            Object.LocalScale = new(LevelArt.CellSize * Magnification);
        var shown = template.Copy(template.Rect is null ? Object : World.Find("GameCamera/UICamera/Canvas"));
        shown.Active = true;
        foreach (var item in shown.GetAllInChildren<PlayStateItem>())
            item.SetActive();
    }

    static bool IsMadeForCell(SceneObject template) =>
        template.GetInChildren<PlayStateItem>() is not null
        || template.Get<GameItem>() is not null
        || template.Get<Bullet>() is not null
        || template.Get<BaseActor>() is not null;
}
