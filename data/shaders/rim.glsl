//! name Sprite/Rim
//! color _RimColor 1 1 1 1
//! number _Wash 0

// Of a copy that lies over a lamp: a rim where the lamp's glow meets its paper, and a wash of that colour on the paper.
vec4 Paint(vec4 picture) {
    float paper = smoothstep(0.55, 0.95, picture.a);
    float shown = mix(smoothstep(0.07, 0.11, picture.a), _Wash, paper) * _RimColor.a;
    return tint * vec4(_RimColor.rgb, 1.0) * shown;
}
