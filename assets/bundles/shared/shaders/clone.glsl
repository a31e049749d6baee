// Draws a clone in paler colours than the hero, but with the same dark outline.
vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    float fill = smoothstep(0.17, 0.32, dot(c.rgb, vec3(0.3, 0.59, 0.11)));
    c.rgb = mix(c.rgb, vec3(0.85, 0.96, 1.0), 0.45 * fill);
    return c;
}
