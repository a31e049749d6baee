using System.Numerics;
using Engine;
using Silk.NET.OpenGL;
using Shader = Engine.Shader;

namespace Desktop;

/// <summary>
/// Compiles shaders when they are first drawn with, and frees them with their owners. A game shader defines only
/// <c>vec4 shade()</c>, which returns a fragment's colour; <see cref="Prelude"/> declares its inputs. If it doesn't
/// compile, the error is logged with its line and the default shader is used.
/// </summary>
sealed unsafe class ShaderPrograms(GL gl, Log log) : IDisposable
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

    readonly GpuResources<Shader, Variants> _resources = new(gl);
    readonly Variants _default = new();

    /// <summary>A shader's compiled programs, by kind of texture and use of a mask. Null is one that doesn't compile.</summary>
    sealed class Variants : Dictionary<(bool IsRenderTexture, bool IsMasked), Program?>, IGpuResource
    {
        public void Free(GL gl)
        {
            foreach (var program in Values)
                if (program is not null)
                    gl.DeleteProgram(program.Id);
            Clear();
        }
    }

    public int Count => _resources.Count;

    public Program GetProgram(Shader? shader, bool isRenderTexture, bool isMasked)
    {
        if (shader is not null && shader.BackendHandle is not Variants)
            shader.BackendHandle = _resources.Add(shader, new Variants());
        var variants = shader is null ? _default : (Variants)shader.BackendHandle!;
        if (!variants.TryGetValue((isRenderTexture, isMasked), out var program))
        {
            var defines = (isRenderTexture ? "#define PREMULTIPLIED\n" : "") + (isMasked ? "#define MASKED\n" : "");
            program = Compile(shader, defines);
            variants.Add((isRenderTexture, isMasked), program);
        }
        return program ?? GetProgram(null, isRenderTexture, isMasked);
    }

    /// <summary>Returns null if the shader doesn't compile.</summary>
    Program? Compile(Shader? shader, string defines)
    {
        // "#line 1" makes error messages count lines from the start of the shader file.
        var vertex = $"#version 330\n{VertexPrelude}#line 1\n{shader?.Vertex ?? DefaultVertex}";
        var fragment = $"#version 330\n{defines}{Prelude}#line 1\n{shader?.Fragment ?? DefaultFragment}\n{Epilogue}";
        var id = gl.CreateProgram();
        var errors = Attach(id, ShaderType.VertexShader, vertex) + Attach(id, ShaderType.FragmentShader, fragment);
        if (errors == "")
        {
            gl.LinkProgram(id);
            if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) != 0)
                return new Program(gl, id);
            errors = gl.GetProgramInfoLog(id);
        }
        gl.DeleteProgram(id);
        log.Error($"Shader \"{shader?.Name}\": {errors.ReplaceLineEndings(" ").Trim()}");
        return shader is null
            ? throw new InvalidOperationException("This computer's graphics can't run the game's shaders.")
            : null;
    }

    /// <summary>Compiles one of a program's two shaders. Returns its errors, or "" if there are none.</summary>
    string Attach(uint program, ShaderType type, string source)
    {
        var id = gl.CreateShader(type);
        gl.ShaderSource(id, source);
        gl.CompileShader(id);
        var errors = gl.GetShader(id, ShaderParameterName.CompileStatus) == 0 ? gl.GetShaderInfoLog(id) : "";
        gl.AttachShader(program, id);
        // It is freed with the program that it is part of.
        gl.DeleteShader(id);
        return errors;
    }

    public void Sweep() => _resources.Sweep();

    public void Dispose()
    {
        _resources.Dispose();
        _default.Free(gl);
    }

    /// <summary>A compiled shader program and its uniforms.</summary>
    public sealed class Program
    {
        readonly GL _gl;
        readonly int[] _locations;

        public Program(GL gl, uint id)
        {
            (_gl, Id) = (gl, id);
            _locations = Array.ConvertAll(_builtInUniforms, name => gl.GetUniformLocation(id, name));
            for (var i = 0u; i < gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms); i++)
                if (gl.GetActiveUniform(id, i, out _, out var type) is var name && !_builtInUniforms.Contains(name))
                    Uniforms.Add((name, gl.GetUniformLocation(id, name), type));
        }

        public uint Id { get; }

        /// <summary>The uniforms that the game shader declares and uses.</summary>
        public List<(string Name, int Location, UniformType Type)> Uniforms { get; } = [];

        public void Use() => _gl.UseProgram(Id);

        public void Set(int builtIn, Matrix4x4 value) =>
            _gl.UniformMatrix4(_locations[builtIn], 1, transpose: false, &value.M11);

        public void Set(int builtIn, Vector4 value) => _gl.Uniform4(_locations[builtIn], value);

        /// <summary>Points a built-in sampler at a texture unit.</summary>
        public void Set(int builtIn, int unit) => _gl.Uniform1(_locations[builtIn], unit);
    }
}
