//! name Sprite/Grey
//! number _EffectAmount 1

// 0 leaves the colours, 1 takes them all.
vec4 Paint(vec4 picture) {
    vec4 color = picture * tint;
    return vec4(mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), _EffectAmount), color.a);
}
