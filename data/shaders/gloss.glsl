//! name Tile/Gloss
//! color _GlowTintColor1 1 1 1 1
//! color _GlowTintColor2 1 1 1 1
// From the first colour below to the second above; the paper shines through both.
vec4 Paint(vec4 picture) {
    vec3 glow = mix(_GlowTintColor1.rgb, _GlowTintColor2.rgb, share.y);
    return picture * tint * vec4(mix(glow, vec3(1.0), 0.3), 1.0);
}
