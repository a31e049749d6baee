// See-through, but for the ink, which glows.
uniform float _Alpha;
uniform float _RimEffect;

vec4 shade() {
    vec4 c = picture(place) * tint;
    float bright = dot(c.rgb, vec3(0.3, 0.59, 0.11));
    float rim = 1.0 - smoothstep(0.2, 0.45, bright);
    vec3 pale = mix(c.rgb, vec3(0.72, 0.9, 1.0), 0.6);
    c.rgb = mix(pale, vec3(1.0), rim);
    c.a *= mix(0.35, 1.0, rim * _RimEffect) * _Alpha;
    return c;
}
