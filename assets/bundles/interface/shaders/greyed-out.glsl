// Greys a sprite out to a pale stone colour. Outlines stay darker than the rest.
vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    float bright = dot(c.rgb, vec3(0.3, 0.59, 0.11));
    c.rgb = mix(vec3(0.42, 0.44, 0.62), vec3(0.83, 0.86, 0.93), smoothstep(0.1, 1.0, bright));
    return c;
}
