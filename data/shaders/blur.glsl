//! name Sprite/Blur
//! number _BlurSize 0.02

// For a picture that has a texture to itself; the size is a share of it.
vec4 Paint(vec4 picture) {
    vec4 sum = vec4(0.0);
    for (int x = -3; x <= 3; ++x)
        for (int y = -3; y <= 3; ++y) sum += texture(sheet, part + vec2(x, y) * _BlurSize / 3.0);
    return sum / 49.0 * tint;
}
