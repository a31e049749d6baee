// Shifts random horizontal strips of the screen sideways and separates the colour channels.
uniform float _Intensity;

float hash(vec2 seed) { return fract(sin(dot(seed, vec2(12.9898, 78.233))) * 43758.5453); }

vec4 shade() {
    vec2 strip = vec2(floor(uv.y * 24.0), mod(floor(time.x * 12.0), 97.0));
    float slip = step(1.0 - _Intensity, hash(strip)) * (hash(strip + 7.0) - 0.5) * 0.16 * _Intensity;
    vec2 at = vec2(fract(uv.x + slip), uv.y);
    vec2 apart = vec2(0.012 * _Intensity, 0.0);
    return vec4(sampleMain(at + apart).r, sampleMain(at).g, sampleMain(at - apart).b, 1.0);
}
