// Reveals the sun's rays from their centre outwards.
uniform float _Height; // 0 no rays, 1 their full length

vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    c.a *= clamp((_Height * 1.3 - 2.0 * distance(uv, vec2(0.5))) / 0.3, 0.0, 1.0);
    return c;
}
