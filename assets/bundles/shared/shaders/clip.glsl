// Draws a flickering sprite that is visible at _ClipValue 0 and hidden at 1.
uniform float _ClipValue;

vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    c.a *= (1.0 - _ClipValue) * (0.75 + 0.25 * sin(time.x * 30.0));
    return c;
}
