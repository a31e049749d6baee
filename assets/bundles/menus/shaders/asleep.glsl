// Turns a sprite to pale stone, as the solid ground under a tile that is locked and half transparent.
vec4 shade() {
    vec4 c = sampleMain(uv);
    float bright = dot(c.rgb, vec3(0.3, 0.59, 0.11));
    c.rgb = mix(vec3(0.45, 0.47, 0.74), vec3(1.0, 1.0, 1.0), smoothstep(0.1, 0.62, bright));
    c.b = max(c.b, mix(0.74, 1.0, smoothstep(0.1, 0.35, bright)));
    return c * tint;
}
