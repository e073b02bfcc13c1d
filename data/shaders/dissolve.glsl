//! name Sprite/Dissolve
//! number _Rate 3
// A second copy of a picture that burns away from its foot as the rate goes from 0 to 3, with a glowing edge.
vec4 Paint(vec4 picture) {
    float edge = share.y + 0.08 * sin(share.x * 23.0) + 0.05 * sin(share.x * 57.0) - (_Rate * 0.5 - 0.2);
    float glow = 1.0 - smoothstep(0.0, 0.2, edge);
    return mix(picture, vec4(1.0, 0.76, 0.5, 1.0) * picture.a, glow) * tint * smoothstep(-0.05, 0.0, edge);
}
