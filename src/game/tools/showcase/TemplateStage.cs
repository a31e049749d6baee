using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Showcase;

/// <summary>Shows one template alone, in an interface or in the world, wherever it belongs.</summary>
sealed class TemplateStage : Component
{
    /// <summary>What levels measure in cells is shown so many times as large as in a level.</summary>
    const float Enlarged = 4;

    string _template = "";

    public static IEnumerable<SceneObject> Around(string template)
    {
        var stage = ShowcaseScenes.Stage("#A9E3F8");
        // Views look for their camera by this path.
        stage.Name = "UICamera";
        return
        [
            new SceneObject("GameCamera") { stage },
            // Its pictures come from the game's files.
            .. GameScenes.Start(),
            new SceneObject("Place") { new TemplateStage { _template = template } },
        ];
    }

    protected override void OnStarted()
    {
        var template = World.Templates.Find(_template)!;
        if (IsMadeForCell(template))
            Object.LocalScale = new(LevelArt.Cell * Enlarged);
        var shown = template.Copy(template.Rect is null ? Object : World.Find("GameCamera/UICamera/Canvas"));
        shown.Active = true;
        foreach (var item in shown.GetAllBelow<PlayStateItem>())
            item.SetActive();
    }

    static bool IsMadeForCell(SceneObject template) =>
        template.GetBelow<PlayStateItem>() is not null
        || template.Get<GameItem>() is not null
        || template.Get<Bullet>() is not null
        || template.Get<BaseActor>() is not null;
}
