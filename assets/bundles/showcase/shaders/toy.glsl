// Painted wood in morning light: one colour, its shade and a soft glint.
uniform vec4 paint;

vec4 shade() {
    vec3 n = normalize(normal);
    vec3 light = normalize(vec3(-0.5, 0.8, -0.6));
    float lit = smoothstep(-0.1, 0.5, dot(n, light));
    vec3 color = mix(paint.rgb * 0.72, paint.rgb, lit);
    color += 0.25 * pow(max(dot(n, light), 0.0), 12.0);
    return vec4(color, paint.a) * tint;
}
