namespace Zorvane.Showcase;

/// <summary>Shows one template alone, in an interface or in the world, wherever it belongs.</summary>
static class TemplateStage
{
    public static IEnumerable<SceneObject> Around(SceneObject template)
    {
        var stage = ShowcaseScenes.Stage("#A9E3F8");
        // Views look for their camera by this path.
        stage.Name = "UICamera";
        yield return new SceneObject("GameCamera") { stage };
        var place = template.Rect is null ? new SceneObject("Place") : stage.Find("Canvas")!;
        template.Copy(place).Active = true;
        if (template.Rect is null)
            yield return place;
    }
}
