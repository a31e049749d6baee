// Fades a menu sprite through sunlight. Its colour is scaled down as it fades, which alone would turn it grey.
uniform float _Tint; // 0 shown, 1 hidden

vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    c.rgb = min(c.rgb + vec3(1.0, 0.965, 0.89) * _Tint, 1.0);
    return c;
}
