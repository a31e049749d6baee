using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>Finds the OpenGL functions that the graphics library doesn't wrap. Needs an open window.</summary>
static unsafe class GlFunctions
{
    const uint RendererName = 0x1F01;

    static readonly string[] _softwareRenderers = ["llvmpipe", "softpipe", "software", "basic render"];

    /// <summary>Returns true if the driver rasterizes on the processor instead of a graphics card.</summary>
    public static bool IsSoftwareRenderer()
    {
        var getString = (delegate* unmanaged<uint, nint>)Find("glGetString");
        var name = Marshal.PtrToStringUTF8(getString(RendererName)) ?? "";
        return _softwareRenderers.Any(known => name.Contains(known, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>Returns the address of a function of OpenGL 3.3.</summary>
    public static nint Find(string name)
    {
        var (file, lookUp) =
            OperatingSystem.IsWindows() ? ("opengl32.dll", "wglGetProcAddress")
            : OperatingSystem.IsMacOS() ? ("/System/Library/Frameworks/OpenGL.framework/OpenGL", "")
            : ("libGL.so.1", "glXGetProcAddressARB");
        var library = NativeLibrary.Load(file);
        if (NativeLibrary.TryGetExport(library, name, out var address))
            return address;
        var text = Marshal.StringToCoTaskMemUTF8(name);
        address = ((delegate* unmanaged<nint, nint>)NativeLibrary.GetExport(library, lookUp))(text);
        Marshal.FreeCoTaskMem(text);
        return address != 0 ? address : throw new EntryPointNotFoundException(name);
    }
}
