namespace Tarnwick;

/// <summary>The label that tells a development build from the one in the shop.</summary>
public sealed class BuildEnvSettings : Component
{
    public const string BUILD_NUMBER = "_EDITOR_";

    protected override void OnCreated()
    {
        if (!World.Device.Development)
            Object.Destroy(atOnce: true);
        else if (Object.Get<Text>() is { } label)
            label.Value = "#" + BUILD_NUMBER;
    }
}
