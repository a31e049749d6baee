// A vignette: darkens the image towards its corners.
vec4 shade() {
    vec4 c = sampleMain(uv);
    float far = length(uv - 0.5);
    c.rgb = mix(c.rgb, vec3(0.17, 0.12, 0.29), smoothstep(0.45, 0.8, far));
    return c;
}
