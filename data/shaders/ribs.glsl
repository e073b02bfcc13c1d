//! name Tile/Ribs
//! number _Repeats 1

// The folds of a paper lamp: five in each repeat, however far it is stretched.
vec4 Paint(vec4 picture) {
    float fold = 1.0 - smoothstep(0.02, 0.05, abs(fract(share.y * _Repeats * 5.0) - 0.5));
    return picture * tint * vec4(mix(vec3(1.0), vec3(1.0, 0.84, 0.66), fold), 1.0);
}
