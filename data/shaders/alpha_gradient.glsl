//! name Custom/AlphaGradient
//! number _Alpha 0.2
//! number _Percentage 0

// What is filled, from below, shows as it is; the rest only faintly.
vec4 Paint(vec4 picture) {
    return picture * tint * (share.y <= _Percentage ? 1.0 : _Alpha);
}
