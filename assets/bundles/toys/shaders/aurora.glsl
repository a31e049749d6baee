// A curtain of light whose rays stretch in turn. u runs along the curtain and v from its hem upwards.
vec4 shade() {
    float rays = sin(uv.x * 310.0 + 2.0 * sin(uv.x * 47.0 + time.x * 0.6));
    float reach = 0.72 + 0.1 * rays + 0.18 * sin(uv.x * 29.0 - time.x * 0.8);
    float glow = max(1.0 - uv.y / reach, 0.0);
    return vec4(tint.rgb, tint.a * glow * glow * min(uv.y * 14.0, 1.0));
}
