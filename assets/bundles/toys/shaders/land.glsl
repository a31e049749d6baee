// Flat land in its vertex colour, under the same haze as the toys. It fills much of the view, so it is kept short.
uniform vec4 hazeColor;
uniform vec2 hazeRange;

vec4 shade() {
    float far = clamp((1.0 / gl_FragCoord.w - hazeRange.x) / max(hazeRange.y - hazeRange.x, 1.0), 0.0, 1.0);
    return vec4(mix(tint.rgb, hazeColor.rgb, far * (2.0 - far) * hazeColor.a), 1);
}
