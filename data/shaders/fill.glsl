//! name Sprite/Fill
//! number _Fill 0

// Shows only the upper part of the picture, down to this share of its height.
vec4 Paint(vec4 picture) {
    return picture * tint * (1.0 - share.y < _Fill ? 1.0 : 0.0);
}
