// A curtain of light whose rays stretch in turn. u runs along the curtain and v from its hem upwards.
vec4 shade() {
    float angle = uv.x * 6.28318;
    float rays = sin(angle * 130.0 + 3.0 * sin(angle * 19.0 + time.x * 0.6));
    float reach = 0.72 + 0.1 * rays + 0.18 * sin(angle * 11.0 - time.x * 0.8);
    float glow = max(1.0 - uv.y / reach, 0.0);
    return vec4(tint.rgb, tint.a * glow * glow * min(uv.y * 14.0, 1.0));
}
