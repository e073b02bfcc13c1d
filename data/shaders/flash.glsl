//! name Sprite/Flash
//! color _FlashColor 1 1 1 1
//! number _WhiteIntensity 0
//! number _OverallAlpha 1

// A shader file names itself and its properties, then computes the colour that is seen.
// At hand: `picture`, the colour of the sheet here; `tint`, the shape's own; `share`, the place within the
// whole shape, 0..1 from the lower left. All colours are multiplied by their opacity.

// The flash lies over a tile that may have faded already, so only _OverallAlpha says how much of it is seen.
vec4 Paint(vec4 picture) {
    vec3 color = tint.a > 0.0 ? picture.rgb * tint.rgb / tint.a : picture.rgb;
    return vec4(mix(color, _FlashColor.rgb * picture.a, _WhiteIntensity), picture.a) * _OverallAlpha;
}
