// The rewind effect, like a video tape: scanlines, two soft bands that drag the image sideways, and a blue tint.
uniform float _Speed;

vec4 shade() {
    float band = smoothstep(0.8, 1.0, sin((uv.y * 2.0 - time.x * 1.6) * 6.283));
    float drag = band * (0.012 + 0.004 * sin(uv.y * 160.0 + time.x * 40.0));
    vec4 c = sampleMain(vec2(clamp(uv.x + drag * _Speed, 0.001, 0.999), uv.y));
    float lines = 0.5 + 0.5 * sin(uv.y * 520.0);
    vec3 old = mix(c.rgb, vec3(dot(c.rgb, vec3(0.3, 0.59, 0.11))) * vec3(0.92, 0.96, 1.15), 0.35);
    c.rgb = mix(c.rgb, old * (1.0 - 0.14 * lines) + 0.1 * band, _Speed);
    return c;
}
