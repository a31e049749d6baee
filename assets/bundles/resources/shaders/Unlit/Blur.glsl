// Blurs the image. _Size is the radius, in hundredths of the texture's size.
uniform float _Size;

vec4 shade() {
    vec4 sum = vec4(0.0);
    for (int x = -2; x <= 2; x++)
        for (int y = -2; y <= 2; y++)
            sum += sampleMain(uv + vec2(x, y) * _Size * 0.005);
    return sum / 25.0 * tint;
}
