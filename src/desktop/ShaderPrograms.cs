using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Engine;
using Raylib_cs;
using Shader = Engine.Shader;

namespace Desktop;

/// <summary>
/// Compiles shaders. A game's shader only says what colour a spot has, in <c>vec4 shade()</c>; what it can use stands in
/// the prelude below. One that doesn't compile is reported with its line and drawn as if there were none.
/// </summary>
sealed unsafe partial class ShaderPrograms(Log log) : IDisposable
{
    public const int ViewProjection = 0;
    public const int ToWorld = 1;
    public const int Tint = 2;
    public const int Tiling = 3;
    public const int Time = 4;
    public const int Texture = 5;
    public const int Shape = 6;
    public const int ToShape = 7;

    static readonly string[] _own =
    [
        "viewProjection_",
        "toWorld_",
        "tint_",
        "tiling_",
        "time",
        "texture_",
        "shape_",
        "toShape_",
    ];

    const string UsualVertex = """
        #version 330
        layout(location = 0) in vec3 corner_;
        layout(location = 1) in vec2 texturePlace_;
        layout(location = 2) in vec3 normal_;
        layout(location = 3) in vec4 color_;
        uniform mat4 viewProjection_;
        uniform mat4 toWorld_;
        uniform vec4 tint_;
        uniform vec4 tiling_;
        out vec2 place;
        out vec4 tint;
        out vec3 spot;
        out vec3 normal;
        void main() {
            vec4 world = toWorld_ * vec4(corner_, 1);
            place = texturePlace_ * tiling_.xy + tiling_.zw;
            tint = color_ * tint_;
            spot = world.xyz;
            normal = mat3(toWorld_) * normal_;
            gl_Position = viewProjection_ * world;
        }
        """;

    /// <summary>What a game's shader finds ready.</summary>
    const string Prelude = """
        in vec2 place;  // in the texture, from the bottom left
        in vec4 tint;   // the object's colour
        in vec3 spot;   // in the world
        in vec3 normal; // in the world, not of length 1
        uniform vec4 time; // x: seconds of game time, y: of real time
        uniform sampler2D texture_;
        uniform sampler2D shape_;
        uniform mat4 toShape_;
        out vec4 result_;
        // The object's texture at a place, with straight alpha.
        vec4 picture(vec2 at) {
        #ifdef CAMERA_PICTURE
            vec4 c = texture(texture_, at);
            return c.a > 0.0 ? vec4(c.rgb / c.a, c.a) : c;
        #else
            return texture(texture_, vec2(at.x, 1.0 - at.y));
        #endif
        }
        // One of the shader's own textures at a place.
        vec4 pictureOf(sampler2D from, vec2 at) { return texture(from, vec2(at.x, 1.0 - at.y)); }

        """;

    const string UsualFragment = "vec4 shade() { return picture(place) * tint; }";

    const string Ending = """

        void main() {
            vec4 c = shade();
        #ifdef SHAPED
            vec2 at = (toShape_ * vec4(spot, 1)).xy;
            c.a *= pictureOf(shape_, at).a;
        #endif
            result_ = vec4(c.rgb * c.a, c.a);
        }
        """;

    readonly Dictionary<(Shader?, bool, bool), Program> _programs = [];

    // What the graphics library says while it compiles; its log has no other way out.
    [ThreadStatic]
    static List<string>? _complaints;

    public Program For(Shader? shader, bool cameraPicture, bool shaped)
    {
        if (_programs.TryGetValue((shader, cameraPicture, shaped), out var program))
            return program;
        var defines = (cameraPicture ? "#define CAMERA_PICTURE\n" : "") + (shaped ? "#define SHAPED\n" : "");
        var id = Compile(shader, defines);
        program = id == 0 ? For(null, cameraPicture, shaped) : new Program(id, shader?.Fragment ?? "");
        return _programs[(shader, cameraPicture, shaped)] = program;
    }

    uint Compile(Shader? shader, string defines)
    {
        // Lines count from the shader file's first.
        var fragment = $"#version 330\n{defines}{Prelude}#line 1\n{shader?.Fragment ?? UsualFragment}\n{Ending}";
        _complaints = [];
        uint id = 0;
        var vertexId = Compile(shader?.Vertex ?? UsualVertex, 0x8B31);
        var fragmentId = Compile(fragment, 0x8B30);
        if (_complaints.Count == 0)
            id = Rlgl.LoadShaderProgram(vertexId, fragmentId);
        if (_complaints.Count > 0)
            log.Error($"Shader \"{shader?.Name}\": {string.Join(" ", _complaints)}");
        var failed = _complaints.Count > 0;
        _complaints = null;
        if (failed && shader is null)
            throw new InvalidOperationException("This computer's graphics can't run the game's shaders.");
        return failed ? 0 : id;
    }

    static uint Compile(string source, int kind)
    {
        var text = Marshal.StringToCoTaskMemUTF8(source);
        var id = Rlgl.CompileShader((sbyte*)text, kind);
        Marshal.FreeCoTaskMem(text);
        return id;
    }

    /// <summary>Takes a line of the graphics library's log; true when it was a complaint about a shader.</summary>
    public static bool Hear(TraceLogLevel level, string text)
    {
        if (_complaints is null || level < TraceLogLevel.Warning)
            return false;
        _complaints.Add(text.Trim());
        return true;
    }

    public void Dispose()
    {
        foreach (var program in _programs.Values.Distinct())
            Rlgl.UnloadShaderProgram(program.Id);
        _programs.Clear();
    }

    [GeneratedRegex(@"^\s*uniform\s+(float|vec2|vec3|vec4|sampler2D)\s+(\w+)\s*;", RegexOptions.Multiline)]
    private static partial Regex Uniform();

    /// <summary>A compiled shader and the values that it declares.</summary>
    public sealed class Program
    {
        readonly int[] _locations;

        public Program(uint id, string source)
        {
            Id = id;
            _locations = Array.ConvertAll(_own, Location);
            Values =
            [
                .. Uniform()
                    .Matches(source)
                    .Select(match =>
                        (match.Groups[2].Value, Location(match.Groups[2].Value), Kind(match.Groups[1].Value))
                    ),
            ];
        }

        public uint Id { get; }

        public (string Name, int Location, ShaderUniformDataType Kind)[] Values { get; }

        int Location(string name)
        {
            var text = Marshal.StringToCoTaskMemUTF8(name);
            var location = Rlgl.GetLocationUniform(Id, (sbyte*)text);
            Marshal.FreeCoTaskMem(text);
            return location;
        }

        static ShaderUniformDataType Kind(string name) =>
            name switch
            {
                "float" => ShaderUniformDataType.Float,
                "vec2" => ShaderUniformDataType.Vec2,
                "vec3" => ShaderUniformDataType.Vec3,
                "vec4" => ShaderUniformDataType.Vec4,
                _ => ShaderUniformDataType.Sampler2D,
            };

        public void Use() => Rlgl.EnableShader(Id);

        public void Set(int own, in Matrix4x4 value)
        {
            if (_locations[own] >= 0)
                Rlgl.SetUniformMatrix(_locations[own], Matrix4x4.Transpose(value));
        }

        public void Set(int own, Vector4 value) => Set(_locations[own], ShaderUniformDataType.Vec4, value);

        public void Set(int location, ShaderUniformDataType kind, Vector4 value)
        {
            if (location >= 0)
                Rlgl.SetUniform(location, &value, (int)kind, 1);
        }

        /// <summary>Binds a texture to a slot and has the shader read it there.</summary>
        public void Set(int own, int slot, uint texture) => Bind(_locations[own], slot, texture);

        public static void Bind(int location, int slot, uint texture)
        {
            if (location < 0)
                return;
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.EnableTexture(texture);
            Rlgl.SetUniform(location, &slot, (int)ShaderUniformDataType.Int, 1);
        }
    }
}
