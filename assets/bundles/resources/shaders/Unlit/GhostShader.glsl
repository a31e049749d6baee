// Draws the ghost nearly white, with a dark violet outline that keeps it visible against sky, leaves and water.
uniform float _Alpha;
uniform float _RimEffect;

vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    float bright = dot(c.rgb, vec3(0.3, 0.59, 0.11));
    float rim = 1.0 - smoothstep(0.2, 0.36, bright);
    vec3 pale = mix(c.rgb, vec3(0.96, 0.95, 1.0), 0.62);
    c.rgb = mix(pale, vec3(0.3, 0.2, 0.68), rim);
    c.a *= mix(0.94, 1.0, rim * _RimEffect) * _Alpha;
    return c;
}
