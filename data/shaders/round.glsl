//! name Sprite/Round
//! number _Radius 0.21
//! number _Shape 1

// Rounds the corners of any picture, covers from the web above all. _Radius is a share of the width (0.5 makes a
// disc), _Shape the height by the width.
vec4 Paint(vec4 picture) {
    vec2 size = vec2(1.0, _Shape);
    vec2 beyond = abs(share - 0.5) * size - size * 0.5 + _Radius;
    float outside = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - _Radius;
    return picture * tint * clamp(0.5 - outside / fwidth(share.x), 0.0, 1.0);
}
