// Splatter over the view, and a tint in its colour. The texture is white where the splatter is thickest. The tint's
// strength is scaled by the cube of the colour's brightest channel, so that mud only dims the view and white hides it.
uniform sampler2D _SplatterTex;
uniform vec4 _SplatterTex_ST;
uniform vec4 _Color;
uniform float _Alpha;
uniform float _Wipe;
uniform float _Tint;

vec4 shade() {
    vec4 c = sampleMain(uv);
    float brightest = max(_Color.r, max(_Color.g, _Color.b));
    c.rgb = mix(c.rgb, _Color.rgb, _Tint * pow(brightest, 3.0) * _Color.a);
    if (_Alpha <= 0.0)
        return c;

    vec2 at = uv * _SplatterTex_ST.xy + _SplatterTex_ST.zw;
    vec4 splat = sampleTexture(_SplatterTex, vec2(fract(at.x), clamp(at.y, 0.0, 1.0)));
    // The wipe crosses the view from the left, with a wavy edge.
    float edge = _Wipe * 1.3 - 0.15 + 0.06 * sin(uv.y * 11.0);
    float cover = splat.a * _Alpha * smoothstep(edge - 0.01, edge + 0.01, uv.x);
    c.rgb = mix(c.rgb, _Color.rgb * splat.rgb * 1.35, cover);
    return c;
}
