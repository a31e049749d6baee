using Engine;

namespace Desktop;

/// <summary>
/// Antialiasing for software rendering, at a third of the cost of multisampling: four samples find the direction of an
/// edge, and two more blur along it.
/// </summary>
static class EdgeFilter
{
    public static Shader CreateShader() =>
        new(
            "Edge filter",
            """
            float brightness(vec2 at) { return dot(textureLod(texture_, at, 0.0).rgb, vec3(0.3, 0.59, 0.11)); }
            vec4 shade() {
                vec2 pixel = 1.0 / vec2(textureSize(texture_, 0));
                float a = brightness(uv + pixel * vec2(-0.5, -0.5)), b = brightness(uv + pixel * vec2(0.5, -0.5));
                float c = brightness(uv + pixel * vec2(-0.5, 0.5)), d = brightness(uv + pixel * vec2(0.5, 0.5));
                vec2 along = vec2(c + d - a - b, a + c - b - d);
                along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.06), -2.0, 2.0) * pixel * 0.4;
                vec4 color = (textureLod(texture_, uv + along, 0.0) + textureLod(texture_, uv - along, 0.0)) / 2.0;
                return vec4(color.rgb / max(color.a, 0.004), color.a);
            }
            """
        );
}
