// Darkens the image towards its corners, the more so the farther away the camera is.
uniform float _Scale;

vec4 shade() {
    vec4 c = sampleMain(uv);
    float far = length(uv - 0.5);
    c.rgb = mix(c.rgb, vec3(0.17, 0.12, 0.29), _Scale * smoothstep(0.3, 0.75, far));
    return c;
}
