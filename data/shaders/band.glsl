//! name Sprite/Band
//! number _MiddlePosition 0.25

// Thins out around one height, given as a share from below.
vec4 Paint(vec4 picture) {
    return picture * tint * mix(0.35, 1.0, smoothstep(0.08, 0.22, abs(share.y - _MiddlePosition)));
}
