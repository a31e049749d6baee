// Draws the ghost pale and translucent, with a blue outline that keeps it visible against any background.
uniform float _Alpha;
uniform float _RimEffect;

vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    float bright = dot(c.rgb, vec3(0.3, 0.59, 0.11));
    float rim = 1.0 - smoothstep(0.2, 0.45, bright);
    vec3 pale = mix(c.rgb, vec3(0.84, 0.95, 1.0), 0.5);
    c.rgb = mix(pale, vec3(0.25, 0.42, 0.85), rim);
    c.a *= mix(0.7, 1.0, rim * _RimEffect) * _Alpha;
    return c;
}
