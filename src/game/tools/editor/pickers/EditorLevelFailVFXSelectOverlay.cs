namespace Zorvane.LevelEditor;

/// <summary>Picks the camera effect that plays when a run fails.</summary>
public sealed class EditorLevelFailVFXSelectOverlay : TextSelectOverlay
{
    protected override IEnumerable<string> Entries(string bundle) => Enum.GetNames<CameraFXType>();

    internal static SceneObject Template() =>
        Template(new EditorLevelFailVFXSelectOverlay(), "Choose a failure effect");
}
