// Lights a mesh like painted wood: one colour, a darker shadow side and a soft highlight.
uniform vec4 paint;
uniform vec3 lightDirection;
uniform vec4 lightColor;

vec4 shade() {
    vec3 n = normalize(normal);
    vec3 light = -normalize(lightDirection);
    float lit = smoothstep(-0.1, 0.5, dot(n, light));
    vec3 color = mix(paint.rgb * 0.72, paint.rgb, lit);
    color = color * lightColor.rgb + 0.25 * pow(max(dot(n, light), 0.0), 12.0);
    return vec4(color, paint.a) * tint;
}
