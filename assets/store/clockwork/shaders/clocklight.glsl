// Draws the glow behind the clock's dial, which flares up with _ClockLight.
uniform float _ClockLight;

vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    c.rgb = mix(c.rgb, vec3(1.0, 0.93, 0.62), 0.7 * _ClockLight);
    c.a = min(1.0, c.a * (1.0 + 3.0 * _ClockLight));
    return c;
}
