// Hides a picture at 1 and shows it at 0, trembling a little.
uniform float _ClipValue;

vec4 shade() {
    vec4 c = picture(place) * tint;
    c.a *= (1.0 - _ClipValue) * (0.75 + 0.25 * sin(time.x * 30.0));
    return c;
}
