// Shows the picture of a chosen model, which arrives in a flash of light.
uniform float _Strength; // 1 all light, 0.33 or less the picture's own colours

vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    c.rgb = mix(c.rgb, vec3(1.0, 0.92, 0.58), smoothstep(0.33, 1.0, _Strength));
    return c;
}
