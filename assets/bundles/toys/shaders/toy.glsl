// Draws a model as the flat game draws its toys: a crescent of shadow at the lower right and a highlight at the upper
// left, wherever the camera stands. ToyMeshBuilder describes what the vertices hold.
uniform vec4 _FXColor;      // washes over the paint; alpha is the strength
uniform vec4 _Color;        // the same, for a collected item
uniform vec4 _EdgeColor;    // colours and widens the ink; alpha is the strength
uniform vec4 _FadePosition; // the opponent's position
flat out vec3 baseTone;
flat out vec3 shadowTone;
flat out vec3 lightTone;
flat out float fade;
out vec3 viewNormal;

// Full ink has this width in world units, but is kept between these fractions of half the view's height.
const float INK = 0.05, THINNEST = 0.004, THICKEST = 0.022;

vec3 unpackTone(float tone) {
    int bits = int(tone);
    return vec3(bits & 255, (bits >> 8) & 255, bits >> 16) / 255.0;
}

// The effect colour takes the tone's brightness, so that the shading still shows through it.
vec3 washed(vec3 tone) {
    vec3 effect = _FXColor.rgb * (0.6 + 0.55 * dot(tone, vec3(0.3, 0.59, 0.11)));
    return mix(mix(tone * tint_.rgb, min(effect, 1.0), _FXColor.a), _Color.rgb, _Color.a);
}

void main() {
    vec3 worldNormal = normalize(mat3(toWorld_) * normal_);
    vec4 world = toWorld_ * vec4(position_, 1);
    vec4 clip = viewProjection_ * world;

    // The camera's axes are the rows of its matrix.
    mat4 rows = transpose(viewProjection_);
    vec2 zoom = vec2(length(rows[0].xyz), length(rows[1].xyz));
    vec3 right = rows[0].xyz / zoom.x, up = rows[1].xyz / zoom.y, forward = cross(right, up);
    vec2 offAxis = clip.xy / zoom * length(rows[3].xyz);
    vec3 toCamera = -normalize(right * offAxis.x + up * offAxis.y + forward * max(clip.w, 0.1));
    right = normalize(cross(toCamera, up));
    viewNormal = worldNormal * mat3(right, cross(right, toCamera), toCamera);

    float halfHeight = max(clip.w, 0.0) / zoom.y;
    float ink = color_.a * clamp(INK, THINNEST * halfHeight, THICKEST * halfHeight) * (1.0 + 1.5 * _EdgeColor.a);
    gl_Position = clip + viewProjection_ * vec4(worldNormal * ink, 0);

    bool isInk = color_.a > 0.0;
    baseTone = isInk ? mix(color_.rgb, _EdgeColor.rgb, _EdgeColor.a) : washed(color_.rgb);
    shadowTone = isInk ? baseTone : washed(unpackTone(uv_.x));
    lightTone = washed(unpackTone(uv_.y));

    // An opponent that comes between the camera and the player's car fades away.
    float opponentDepth = dot(rows[3], vec4(_FadePosition.xyz, 1));
    fade = distance(world.xyz, _FadePosition.xyz) < 3.0 ? 1.0 - smoothstep(2.2, 3.3, opponentDepth) : 0.0;
}

#pragma fragment
uniform vec4 hazeColor; // alpha is the most that it covers
uniform vec2 hazeRange; // the distances at which it begins and is thickest
flat in vec3 baseTone;
flat in vec3 shadowTone;
flat in vec3 lightTone;
flat in float fade;
in vec3 viewNormal; // x right, y up, z towards the camera

// 1 above zero and 0 below, with an edge one pixel wide.
float inside(float value) { return clamp(value / max(fwidth(value), 1e-5) + 0.5, 0.0, 1.0); }

vec3 lit() {
    vec3 n = normalize(viewNormal);
    float light = inside(dot(n, vec3(-0.52, 0.60, 0.61)) - 0.16);

    // The highlight is a short stroke and a dot on a ring around the view direction.
    float across = length(n.xy) - 0.70;
    float along = dot(n.xy, vec2(0.68, 0.73));
    float stroke = length(vec2(across, min(max(abs(along + 0.04) - 0.17, 0.0), abs(along - 0.34))));
    float highlight = n.y > n.x ? inside(0.072 - stroke) : 0.0;

    return mix(shadowTone, mix(baseTone, lightTone, highlight), light);
}

vec4 shade() {
#ifdef FADES
    // Dithered, because a blended model would show its ink from the inside.
    if (fade > fract(dot(floor(gl_FragCoord.xy), vec2(0.75488, 0.56984))))
        discard;
#endif
    vec3 color = baseTone;
    if (baseTone != shadowTone)
        color = lit();
    float far = clamp((1.0 / gl_FragCoord.w - hazeRange.x) / max(hazeRange.y - hazeRange.x, 1.0), 0.0, 1.0);
    return vec4(mix(color, hazeColor.rgb, far * (2.0 - far) * hazeColor.a), 1);
}
