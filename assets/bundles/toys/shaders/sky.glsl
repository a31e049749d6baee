// The sky's gradient, which the mesh holds as vertex colours.
vec4 shade() { return tint; }
