namespace Tarnwick;

/// <summary>
/// Shows the build number on its object's label in a development build; destroys the object otherwise.
/// </summary>
public sealed class BuildEnvSettings : Component
{
    public const string BUILD_NUMBER = "_EDITOR_";

    protected override void OnCreated()
    {
        if (!World.Device.Development)
            Object.Destroy(immediately: true);
        else if (Object.Get<Text>() is { } label)
            label.Value = "#" + BUILD_NUMBER;
    }
}
