//! name Tile/Dissolve
//! number _CutOffAmount 0
//! number _WayX 0
//! number _WayY 1

// Paper burns away in the direction of (_WayX, _WayY), with a ragged and glowing edge. At 1 nothing is left.
vec4 Paint(vec4 picture) {
    float ragged = sin(share.x * 71.0 + 2.0 * sin(share.y * 13.0)) * sin(share.y * 23.0 + 2.0 * sin(share.x * 29.0));
    float left = 0.5 + dot(share - 0.5, vec2(_WayX, _WayY)) + 0.06 * ragged - (_CutOffAmount * 1.4 - 0.3);
    vec3 color = mix(vec3(0.98, 0.54, 0.29) * picture.a, picture.rgb, smoothstep(0.03, 0.2, left));
    return vec4(color, picture.a) * tint * smoothstep(0.0, 0.03, left);
}
