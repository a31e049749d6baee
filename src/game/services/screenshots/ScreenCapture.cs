namespace Tarnwick;

static class ScreenCapture
{
    /// <summary>Captures at the end of the frame and hands the picture on. Without a window there is none.</summary>
    public static void CaptureAtFrameEnd(this Component owner, Func<Texture?> capture, Action<Texture> captured)
    {
        owner.Run(Capture());

        IEnumerator<Wait> Capture()
        {
            yield return Wait.FrameEnd;
            if (capture() is { } picture)
                captured(picture);
        }
    }

    /// <summary>Renders only the main camera's view, at a multiple of the window's size.</summary>
    /// <param name="material">A post effect for this picture, if any.</param>
    public static Texture? OfMainCamera(World world, float scale, Material? material = null)
    {
        if (world.FindTagged("MainCamera")?.Get<Camera>() is not { } camera)
            return null;
        var size = world.Display.Pixels * scale;
        var target = new RenderTexture((int)size.X, (int)size.Y);
        var (oldTarget, oldHeight, oldEffects) = (camera.Target, camera.HalfHeight, camera.PostEffects.Count);
        // A camera without a height of its own would take it from the target, and show more or less of the scene.
        camera.HalfHeight ??= camera.ViewHeightAt(1) / 2;
        camera.Target = target;
        if (material is not null)
            camera.PostEffects.Add(new PostEffect(material));
        var picture = world.Rendering.Capture(target);
        (camera.Target, camera.HalfHeight) = (oldTarget, oldHeight);
        camera.PostEffects.RemoveRange(oldEffects, camera.PostEffects.Count - oldEffects);
        target.Release();
        return picture;
    }

    /// <summary>Returns the device's time as a file name.</summary>
    public static string TimeStamp(World world) =>
        world.Device.Now().ToString("MM-dd-yy_hh-mm-ss", System.Globalization.CultureInfo.InvariantCulture);
}
