using System.Globalization;
using System.Net;

namespace Tarnwick.debug.server;

/// <summary>The routes under "/console/", which the console's page calls. All run on the main thread.</summary>
sealed class ConsoleRoutes(Console console, World world)
{
    const double BytesPerMegabyte = 1024 * 1024;

    /// <summary>True from a screenshot's capture until its answer has been sent. Each takes much memory.</summary>
    volatile bool _isSendingScreenshot;

    DebugMenu Menu => field ??= new DebugMenu(typeof(Server).Assembly.GetTypes());

    public Route[] All =>
        [
            At("pageTitle", request => request.WriteString(TW_Globals.PRODUCT_NAME)),
            At("getInfo", request => request.WriteString(GetInfo())),
            At("takeScreenshot", request => TakeScreenshot(request, 1)),
            At("takeScreenshot2", request => TakeScreenshot(request, 2)),
            At("takeScreenshot4", request => TakeScreenshot(request, 4)),
            At("out", request => request.WriteString(console.Output())),
            At("clear", _ => console.Clear()),
            At("resetSaveFile", _ => ResetSaveFile()),
            At("getFunctions", request => request.WriteString(Menu.List())),
            At("callFunction", request => Menu.Call(DecodedCommand(request), world)),
            At("run", request => console.Run(DecodedCommand(request))),
            At("commandHistory", History),
            At("complete", Complete),
        ];

    static Route At(string name, Action<RequestContext> callback) =>
        new($"^/console/{name}$", callback, runOnMainThread: true);

    static string DecodedCommand(RequestContext request) =>
        Uri.UnescapeDataString(request.Request.QueryString["command"] ?? "");

    void History(RequestContext request)
    {
        if (request.Request.QueryString["index"] is { Length: > 0 } index)
            request.WriteString(console.PreviousCommand(int.Parse(index, CultureInfo.InvariantCulture)));
    }

    void Complete(RequestContext request)
    {
        if (request.Request.QueryString["command"] is { } partialLine)
            request.WriteString(console.Complete(partialLine));
    }

    static void ResetSaveFile()
    {
        if (!GameService.Data.DeleteProfile(Services.Save.GetActiveProfile().ProfileID))
            throw new IOException("The active profile's file can't be reset.");
    }

    /// <summary>Answers with the Base64 text of a PNG. Scaling and encoding take too long for the main thread.</summary>
    void TakeScreenshot(RequestContext request, int size)
    {
        if (_isSendingScreenshot)
        {
            request.SetStatus(HttpStatusCode.ServiceUnavailable, "Service Unavailable");
            request.WriteString("The last screenshot is still being sent.");
            return;
        }
        var frame = world.Rendering.Capture() ?? throw new InvalidOperationException("There is no window to capture.");
        request.selfDispose = true;
        _isSendingScreenshot = true;
        world.RunInBackground(() =>
        {
            try
            {
                var scaled = TextureScaler.Scale(frame, frame.Width * size, frame.Height * size);
                request.WriteString(Convert.ToBase64String(ImageCodec.EncodePng(scaled)));
            }
            catch (Exception failure)
            {
                world.Log.Error("Debug console, screenshot", failure);
                request.WriteFailure(failure);
            }
            // The browser decides how long this takes, and a world without a window waits for background work.
            ThreadPool.QueueUserWorkItem(_ =>
            {
                request.Send();
                _isSendingScreenshot = false;
            });
        });
    }

    string GetInfo()
    {
        var allocated = GC.GetTotalMemory(forceFullCollection: false) / BytesPerMegabyte;
        var reserved = Environment.WorkingSet / BytesPerMegabyte;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"""
            <info>
            <FPS>{console.Fps}</FPS>
            <PLATFORM>{Services.BuildSettings.platform}</PLATFORM>
            <BUILD_NUMBER>_EDITOR_</BUILD_NUMBER>
            <VERSION_NUMBER>{world.Device.AppVersion}</VERSION_NUMBER>
            <BUNDLE_ID>{TW_Globals.BUNDLE_ID}</BUNDLE_ID>
            <ENGINE_VERSION>{typeof(World).Assembly.GetName().Version}</ENGINE_VERSION>
            <CURRENT_LANGUAGE>{Services.CMS.GetCurrentLanguage()}</CURRENT_LANGUAGE>
            <TOTAL_RAM>{world.Device.MemoryMegabytes}MB</TOTAL_RAM>
            <GPU_SIZE>{world.Device.GraphicsMegabytes}MB</GPU_SIZE>
            <MEMORY_USED id='bar' val='{allocated / reserved * 100:F2}'>{allocated:F2}MB / {reserved:F2}MB</MEMORY_USED>
            </info>
            """
        );
    }
}
