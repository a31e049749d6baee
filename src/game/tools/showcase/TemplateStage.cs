namespace Zorvane.Showcase;

/// <summary>Shows one template alone: a part of a screen on a canvas, all else as it stands in the game's scenes.</summary>
static class TemplateStage
{
    public static IEnumerable<SceneObject> Around(SceneObject template)
    {
        var isPart = template.Rect is not null;
        var stage = isPart ? ShowcaseScenes.Stage("#A9E3F8") : GameScenes.Cameras();
        var place = isPart ? stage.Find("Canvas")! : new SceneObject("Place");
        template.Copy(place).Active = true;
        return isPart ? [stage] : [stage, place];
    }
}
