// Water with drifting bands and small crests of foam, under the same haze as the toys.
uniform vec4 hazeColor;
uniform vec2 hazeRange;

const vec3 DEEP = vec3(0.278, 0.710, 0.886), SHALLOW = vec3(0.365, 0.804, 0.902), FOAM = vec3(0.914, 0.988, 1.0);

// A smooth wave from -1 to 1 with period 1; cheaper than a sine in software.
vec2 wave(vec2 at) {
    vec2 ramp = abs(fract(at) * 2.0 - 1.0);
    return ramp * ramp * (6.0 - 4.0 * ramp) - 1.0;
}

void addTone(inout vec3 color, vec3 tone, float value, float blur) {
    color = mix(color, tone, clamp(value / blur + 0.5, 0.0, 1.0));
}

vec4 shade() {
    float depth = 1.0 / gl_FragCoord.w;
    vec2 at = worldPosition.xz;
    vec2 swell = wave((at + wave(at.yx * 0.11 + time.x * 0.09) * 1.1) * vec2(0.071, 0.093) + time.x * 0.02);
    float height = swell.x + swell.y;
    float blur = fwidth(height) + 1e-4;
    vec3 color = DEEP;
    addTone(color, SHALLOW, height + 0.2, blur);
    vec2 gaps = wave(at * 0.23 - time.x * 0.13);
    addTone(color, FOAM, min(0.1 * (gaps.x + gaps.y), 0.07) - abs(height - 0.7), blur);
    float far = clamp((depth - hazeRange.x) / max(hazeRange.y - hazeRange.x, 1.0), 0.0, 1.0);
    color = mix(color, (DEEP + SHALLOW) / 2.0, min(depth / 90.0, 1.0));
    return vec4(mix(color, hazeColor.rgb, far * far * hazeColor.a * 0.6), 1);
}
