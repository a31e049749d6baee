// Strips of the picture slip sideways, and their colours come apart.
uniform float _Intensity;

float chance(vec2 seed) { return fract(sin(dot(seed, vec2(12.9898, 78.233))) * 43758.5453); }

vec4 shade() {
    vec2 strip = vec2(floor(place.y * 24.0), mod(floor(time.x * 12.0), 97.0));
    float slip = step(1.0 - _Intensity, chance(strip)) * (chance(strip + 7.0) - 0.5) * 0.16 * _Intensity;
    vec2 at = vec2(fract(place.x + slip), place.y);
    vec2 apart = vec2(0.012 * _Intensity, 0.0);
    return vec4(picture(at + apart).r, picture(at).g, picture(at - apart).b, 1.0);
}
