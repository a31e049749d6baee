using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Engine;
using Raylib_cs;
using Shader = Engine.Shader;

namespace Desktop;

/// <summary>
/// Compiles shaders when they are first drawn with, and frees them with their owners. A game shader defines only
/// <c>vec4 shade()</c>, which returns a fragment's colour; <see cref="Prelude"/> declares its inputs. If it doesn't
/// compile, the error is logged with its line and the default shader is used.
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

    static readonly string[] _builtInUniforms =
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

    /// <summary>The inputs and outputs of every vertex shader. One of a game shader's own defines <c>main</c>.</summary>
    const string VertexPrelude = """
        layout(location = 0) in vec3 position_;
        layout(location = 1) in vec2 uv_;
        layout(location = 2) in vec3 normal_;
        layout(location = 3) in vec4 color_;
        uniform mat4 viewProjection_;
        uniform mat4 toWorld_;
        uniform vec4 tint_;
        uniform vec4 tiling_;
        uniform vec4 time;
        out vec2 uv;
        out vec4 tint;
        out vec3 worldPosition;
        out vec3 normal;

        """;

    const string DefaultVertex = """
        void main() {
            vec4 world = toWorld_ * vec4(position_, 1);
            uv = uv_ * tiling_.xy + tiling_.zw;
            tint = color_ * tint_;
            worldPosition = world.xyz;
            normal = mat3(toWorld_) * normal_;
            gl_Position = viewProjection_ * world;
        }
        """;

    /// <summary>The inputs and functions that every game shader can use.</summary>
    const string Prelude = """
        in vec2 uv;            // from the bottom left
        in vec4 tint;          // the object's colour
        in vec3 worldPosition;
        in vec3 normal;        // in world space, not normalised
        uniform vec4 time; // x: seconds of game time, y: of real time
        uniform sampler2D texture_;
        uniform sampler2D shape_;
        uniform mat4 toShape_;
        out vec4 result_;
        // Samples the object's texture, with straight alpha.
        vec4 sampleMain(vec2 at) {
        #ifdef PREMULTIPLIED
            vec4 c = texture(texture_, at);
            return c.a > 0.0 ? vec4(c.rgb / c.a, c.a) : c;
        #else
            return texture(texture_, vec2(at.x, 1.0 - at.y));
        #endif
        }
        // Samples one of the shader's own textures.
        vec4 sampleTexture(sampler2D from, vec2 at) { return texture(from, vec2(at.x, 1.0 - at.y)); }

        """;

    const string DefaultFragment = "vec4 shade() { return sampleMain(uv) * tint; }";

    const string Epilogue = """

        void main() {
            vec4 c = shade();
        #ifdef MASKED
            vec2 at = (toShape_ * vec4(worldPosition, 1)).xy;
            c.a *= sampleTexture(shape_, at).a;
        #endif
            result_ = vec4(c.rgb * c.a, c.a);
        }
        """;

    readonly GpuResources<Shader, Variants> _resources = new();
    readonly Variants _default = new();

    /// <summary>A shader's compiled programs, by kind of texture and use of a mask. Null is one that doesn't compile.</summary>
    sealed class Variants : Dictionary<(bool IsRenderTexture, bool IsMasked), Program?>, IGpuResource
    {
        public void Free()
        {
            foreach (var program in Values)
                if (program is not null)
                    Rlgl.UnloadShaderProgram(program.Id);
            Clear();
        }
    }

    readonly delegate* unmanaged<uint, void> _deleteShader = (delegate* unmanaged<uint, void>)
        GlFunctions.Find("glDeleteShader");

    // Collects compile errors, which the graphics library reports only through its log.
    [ThreadStatic]
    static List<string>? _compileErrors;

    public int Count => _resources.Count;

    public Program GetProgram(Shader? shader, bool isRenderTexture, bool isMasked)
    {
        if (shader is not null && shader.BackendHandle is not Variants)
            shader.BackendHandle = _resources.Add(shader, new Variants());
        var variants = shader is null ? _default : (Variants)shader.BackendHandle!;
        if (!variants.TryGetValue((isRenderTexture, isMasked), out var program))
        {
            var defines = (isRenderTexture ? "#define PREMULTIPLIED\n" : "") + (isMasked ? "#define MASKED\n" : "");
            var id = Compile(shader, defines);
            program = id == 0 ? null : new Program(id, $"{shader?.Vertex}\n{shader?.Fragment}");
            variants.Add((isRenderTexture, isMasked), program);
        }
        if (program is null && shader is null)
            throw new InvalidOperationException("The default shader doesn't compile on this computer.");
        return program ?? GetProgram(null, isRenderTexture, isMasked);
    }

    uint Compile(Shader? shader, string defines)
    {
        // "#line 1" makes error messages count lines from the start of the shader file.
        var fragment = $"#version 330\n{defines}{Prelude}#line 1\n{shader?.Fragment ?? DefaultFragment}\n{Epilogue}";
        _compileErrors = [];
        uint id = 0;
        var vertexId = Compile($"#version 330\n{VertexPrelude}#line 1\n{shader?.Vertex ?? DefaultVertex}", 0x8B31);
        var fragmentId = Compile(fragment, 0x8B30);
        if (_compileErrors.Count == 0)
            id = Rlgl.LoadShaderProgram(vertexId, fragmentId);
        // They are freed with the program that they are part of.
        _deleteShader(vertexId);
        _deleteShader(fragmentId);
        if (_compileErrors.Count > 0)
            log.Error($"Shader \"{shader?.Name}\": {string.Join(" ", _compileErrors)}");
        var failed = _compileErrors.Count > 0;
        _compileErrors = null;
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

    /// <summary>
    /// Collects a line of the library's log if it is an error of the shader being compiled, and then returns true.
    /// </summary>
    public static bool CaptureLog(TraceLogLevel level, string text)
    {
        if (_compileErrors is null || level < TraceLogLevel.Warning)
            return false;
        _compileErrors.Add(text.Trim());
        return true;
    }

    public void Sweep() => _resources.Sweep();

    public void Dispose()
    {
        _resources.Dispose();
        _default.Free();
    }

    [GeneratedRegex(@"^\s*uniform\s+(float|vec2|vec3|vec4|sampler2D)\s+(\w+)\s*;", RegexOptions.Multiline)]
    private static partial Regex Uniform();

    /// <summary>A compiled shader program and the uniforms that its source declares.</summary>
    public sealed class Program
    {
        readonly int[] _locations;

        public Program(uint id, string source)
        {
            Id = id;
            _locations = Array.ConvertAll(_builtInUniforms, Location);
            Uniforms =
            [
                .. Uniform()
                    .Matches(source)
                    .DistinctBy(match => match.Groups[2].Value)
                    .Select(match =>
                        (match.Groups[2].Value, Location(match.Groups[2].Value), Kind(match.Groups[1].Value))
                    ),
            ];
        }

        public uint Id { get; }

        public (string Name, int Location, ShaderUniformDataType Kind)[] Uniforms { get; }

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

        public void Set(int builtIn, in Matrix4x4 value)
        {
            if (_locations[builtIn] >= 0)
                Rlgl.SetUniformMatrix(_locations[builtIn], Matrix4x4.Transpose(value));
        }

        public void Set(int builtIn, Vector4 value) => Set(_locations[builtIn], ShaderUniformDataType.Vec4, value);

        public void Set(int location, ShaderUniformDataType kind, Vector4 value)
        {
            if (location >= 0)
                Rlgl.SetUniform(location, &value, (int)kind, 1);
        }

        /// <summary>Binds a texture to a texture unit and points a built-in sampler at it.</summary>
        public void Set(int builtIn, int slot, uint texture) => Bind(_locations[builtIn], slot, texture);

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
