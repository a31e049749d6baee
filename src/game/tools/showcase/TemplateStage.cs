using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Showcase;

/// <summary>Shows one template alone, in an interface or in the world, wherever it belongs.</summary>
static class TemplateStage
{
    /// <summary>Interface units of a cell: large enough to look at what stands in one.</summary>
    const float Cell = 162;

    public static IEnumerable<SceneObject> Around(SceneObject template)
    {
        var stage = ShowcaseScenes.Stage("#A9E3F8");
        // Views look for their camera by this path.
        stage.Name = "UICamera";
        yield return new SceneObject("GameCamera") { stage };
        var place = template.Rect is null
            ? new SceneObject("Place", scale: IsMadeForCell(template) ? Cell : 1)
            : stage.Find("Canvas")!;
        template.Copy(place).Active = true;
        if (template.Rect is null)
            yield return place;
    }

    static bool IsMadeForCell(SceneObject template) =>
        template.GetBelow<PlayStateItem>() is not null
        || template.Get<GameItem>() is not null
        || template.Get<BaseActor>() is not null;
}
