// Draws a sprite from the bottom up to _FillAmount, with small waves along the top edge.
uniform float _FillAmount;
uniform vec4 region; // the sprite's UV rectangle

vec4 shade() {
    vec4 c = sampleMain(uv) * tint;
    vec2 at = (uv - region.xy) / region.zw;
    float wave = 0.02 * sin(at.x * 12.0 + time.x * 5.0) * step(0.001, _FillAmount) * step(_FillAmount, 0.999);
    c.a *= 1.0 - smoothstep(0.0, 0.01, at.y - _FillAmount - wave);
    return c;
}
